import type { ExerciseRows } from "./exercise-wording.ts";

// biome-ignore format: one text a line
export const chineseExercises = (): ExerciseRows => ({
  scenes: {
    mine: { place: "矿山", items: "矿石", goods: "块金属锭" },
    craft: { place: "锻造间", items: "零件", goods: "块金属锭" },
    temper: { place: "淬火间", items: "水晶", goods: "块金属锭" },
    workshop: { place: "机械间", items: "齿轮", goods: "块金属锭" },
    expedition: { place: "探险队", items: "补给包", goods: "块金属锭" },
  },
  kinds: {
    add: [
      "计算 {a} + {b}。",
      "{a} + {b} = {answer}。把两个数量合起来。",
      "{place}的仓库里有 {a} 个{items}，你又放进 {b} 个。现在一共有多少个？",
    ],
    subtract: [
      "计算 {a} − {b}。",
      "{a} − {b} = {answer}。减去用掉的数量。",
      "{place}的仓库里有 {a} 个{items}，你用掉 {b} 个。还剩多少个？",
    ],
    complement: ["填空：{a} + ? = {total}。", undefined, "{place}需要 {total} 个{items}，你已经有 {a} 个。还差多少个？"],
    double: [
      "{a} 的两倍是多少？",
      "{a} 的两倍是 {a} + {a} = {answer}。",
      "{place}有两个箱子，每个箱子装着 {a} 个{items}。两个箱子一共装了多少个？",
    ],
    half: [
      "{a} 的一半是多少？",
      "{answer} + {answer} = {a}，所以 {a} 的一半是 {answer}。",
      "你要为{place}把 {a} 个{items}平均分成两份。每份有多少个？",
    ],
    multiply: [
      "计算 {a} × {b}。",
      "{a} 组，每组 {b} 个：{a} × {b} = {answer}。",
      "你在{place}准备了 {a} 组{items}，每组 {b} 个。一共有多少个？",
    ],
    divide: [
      "计算 {a} ÷ {b}。",
      undefined,
      "你把 {a} 个{items}平均放进{place}的 {b} 个箱子。每个箱子放多少个？",
    ],
    decimal: [
      "计算 {x} + {y}。",
      "小数点对齐：{x} + {y} = {answer}。",
      "你为{place}准备了 {x} 千克和 {y} 千克材料。一共有多少千克？",
    ],
    fraction: [
      "{total} 的 {numerator}/{denominator} 是多少？",
      "一份是 {total} ÷ {denominator} = {share}。取 {numerator} 份：{answer}。",
      "你要把 {total} 个{items}的 {numerator}/{denominator} 留给{place}。要留多少个？",
    ],
    proportion: [
      "{count} {goods}的价格是 {cost} 枚金币。按同样的单价，{target} {goods}要多少枚金币？",
      "单价：{cost} ÷ {count} = {unit} 枚金币。总价：{unit} × {target} = {answer} 枚金币。",
    ],
    percentage: [
      "计算 {total} 的 {rate}%。",
      "{rate}% 表示 {rate}/100：{total} × {rate} ÷ 100 = {answer}。",
      "你要把 {total} 个{items}的 {rate}% 留给{place}。要留多少个？",
    ],
    signed: [
      "计算 {a} + {(b)}。",
      "{a} + {(b)} = {answer}。加上正数，数值变大；加上负数，数值变小；加上零，数值不变。",
    ],
    equation: ["求 x：x {+a} = {b}。", "等式两边同时做逆运算：x = {b} − {(a)} = {answer}。"],
    affine: ["求 x：{a}x {+b} = {c}。", "{a}x = {c} − {(b)} = {rest}。两边除以 {a}：x = {answer}。"],
    power: ["计算 {base}^{exponent}。"],
    pythagoras: [
      "一个直角三角形的两条直角边长 {a} 厘米和 {b} 厘米。斜边长多少厘米？",
      "勾股定理：c² = {a}² + {b}² = {square}。因为 {answer}² = {square}，所以 c = {answer} 厘米。",
    ],
    slope: ["经过 A({x1}, {y1}) 和 B({x2}, {y2}) 的直线，斜率是多少？"],
    polynomial: [
      "设 f(x) = {a}x² {+b}x {+c}。计算 f({x})。",
      "把 x = {x} 代入：{a} × {(x)}² {+b} × {(x)} {+c} = {answer}。",
    ],
    derivative: ["设 f(x) = {a}x² {+b}x {+c}。计算 f’({x})。"],
    sequence: ["一个等差数列的 u₀ = {start}，公差是 {step}。u{n} 是多少？"],
    logarithm: [
      "计算 ln(e^{(exponent)})。",
      "自然对数和指数函数互为反函数：ln(e^a) = a。这里的结果是 {answer}。",
    ],
    combinations: [
      "有 {n} 件不同的工具，从中选两件，不计顺序，有多少种选法？",
      "按顺序选有 {n} × {others} 种。每一对数了两次：{n} × {others} ÷ 2 = {answer}。",
    ],
  },
});
