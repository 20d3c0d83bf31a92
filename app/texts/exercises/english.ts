import type { ExerciseRows } from "./exercise-wording.ts";

// biome-ignore format: one text a line
export const englishExercises = (): ExerciseRows => ({
  scenes: {
    mine: { place: "the mine", items: "ores", goods: "ingots" },
    craft: { place: "the forge", items: "parts", goods: "ingots" },
    temper: { place: "the tempering station", items: "crystals", goods: "ingots" },
    workshop: { place: "the workshop", items: "gears", goods: "ingots" },
    expedition: { place: "the expedition", items: "supplies", goods: "ingots" },
  },
  kinds: {
    add: [
      "Calculate {a} + {b}.",
      "{a} + {b} = {answer}. Combine the two quantities.",
      "At {place}, the reserve contains {a} {items}. You add {b}. How many are there now?",
    ],
    subtract: [
      "Calculate {a} − {b}.",
      "{a} − {b} = {answer}. Subtract the quantity used.",
      "The reserve at {place} contains {a} {items}. You use {b}. How many remain?",
    ],
    complement: [
      "Complete: {a} + ? = {total}.",
      undefined,
      "You need {total} {items} for {place}. You have {a}. How many are missing?",
    ],
    double: [
      "What is double {a}?",
      "Double {a} is {a} + {a} = {answer}.",
      "Two containers at {place} each hold {a} {items}. How many do they hold altogether?",
    ],
    half: [
      "What is half of {a}?",
      "{answer} + {answer} = {a}, so half of {a} is {answer}.",
      "Split {a} {items} into two equal shares for {place}. How many are in one share?",
    ],
    multiply: [
      "Calculate {a} × {b}.",
      "{a} groups of {b}: {a} × {b} = {answer}.",
      "At {place}, you prepare {a} groups of {b} {items}. How many items is that in total?",
    ],
    divide: [
      "Calculate {a} ÷ {b}.",
      undefined,
      "Share {a} {items} equally between {b} containers at {place}. How many go in each container?",
    ],
    decimal: [
      "Calculate {x} + {y}.",
      "Align the decimal points: {x} + {y} = {answer}.",
      "For {place}, combine {x} kg and {y} kg of material. What is the total mass in kg?",
    ],
    fraction: [
      "What is {numerator}/{denominator} of {total}?",
      "One share is {total} ÷ {denominator} = {share}. Take {numerator} {numerator|share|shares}: {answer}.",
      "You reserve {numerator}/{denominator} of {total} {items} for {place}. How many do you reserve?",
    ],
    proportion: [
      "{count} {goods} cost {cost} coins. At the same unit price, how much do {target} {goods} cost?",
      "Unit price: {cost} ÷ {count} = {unit} coins. Total: {unit} × {target} = {answer} coins.",
    ],
    percentage: [
      "Calculate {rate}% of {total}.",
      "{rate}% means {rate}/100: {total} × {rate} ÷ 100 = {answer}.",
      "For {place}, you reserve {rate}% of {total} {items}. How many do you reserve?",
    ],
    signed: [
      "Calculate {a} + {(b)}.",
      "{a} + {(b)} = {answer}. Adding a positive number increases the value; adding a negative number decreases it. Adding zero leaves it unchanged.",
    ],
    equation: ["Find x: x {+a} = {b}.", "Apply the inverse operation to both sides: x = {b} − {(a)} = {answer}."],
    affine: ["Find x: {a}x {+b} = {c}.", "{a}x = {c} − {(b)} = {rest}. Divide by {a}: x = {answer}."],
    power: ["Calculate {base}^{exponent}."],
    pythagoras: [
      "A right-angled triangle has perpendicular sides of {a} cm and {b} cm. What is the length of the hypotenuse in cm?",
      "Pythagoras’ theorem: c² = {a}² + {b}² = {square}. Since {answer}² = {square}, c = {answer} cm.",
    ],
    slope: ["What is the slope of the line through A({x1}; {y1}) and B({x2}; {y2})?"],
    polynomial: [
      "Let f(x) = {a}x² {+b}x {+c}. Calculate f({x}).",
      "Substitute x = {x}: {a} × {(x)}² {+b} × {(x)} {+c} = {answer}.",
    ],
    derivative: ["Let f(x) = {a}x² {+b}x {+c}. Calculate f’({x})."],
    sequence: ["An arithmetic sequence has u₀ = {start} and common difference {step}. What is u{n}?"],
    logarithm: [
      "Calculate ln(e^{(exponent)}).",
      "The natural logarithm and exponential are inverse functions: ln(e^a) = a. Here, the result is {answer}.",
    ],
    combinations: [
      "There are {n} different instruments. How many pairs of two instruments can you choose, without considering order?",
      "There are {n} × {others} ordered choices. Each pair is counted twice: {n} × {others} ÷ 2 = {answer}.",
    ],
  },
});
