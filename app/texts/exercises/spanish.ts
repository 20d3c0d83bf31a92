import type { ExerciseRows } from "./exercise-wording.ts";

// biome-ignore format: one text a line
export const spanishExercises = (): ExerciseRows => ({
  scenes: {
    // The texts around these words require a feminine place ("la …") and masculine plural items ("los …").
    mine: { place: "la mina", items: "minerales", goods: "lingotes" },
    craft: { place: "la forja", items: "tornillos", goods: "lingotes" },
    temper: { place: "la sala de temple", items: "cristales", goods: "lingotes" },
    workshop: { place: "la sala de máquinas", items: "engranajes", goods: "lingotes" },
    expedition: { place: "la expedición", items: "víveres", goods: "lingotes" },
  },
  kinds: {
    add: [
      "Calcula {a} + {b}.",
      "{a} + {b} = {answer}. Se juntan las dos cantidades.",
      "En {place}, la reserva tiene {a} {items}. Añades {b}. ¿Cuántos hay ahora?",
    ],
    subtract: [
      "Calcula {a} − {b}.",
      "{a} − {b} = {answer}. Se quita la cantidad usada.",
      "En {place}, la reserva tiene {a} {items}. Usas {b}. ¿Cuántos quedan?",
    ],
    complement: [
      "Completa: {a} + ? = {total}.",
      undefined,
      "Para {place} necesitas {total} {items}. Tienes {a}. ¿Cuántos faltan?",
    ],
    double: [
      "¿Cuál es el doble de {a}?",
      "El doble de {a} es {a} + {a} = {answer}.",
      "En {place} hay dos cajas con {a} {items} cada una. ¿Cuántos contienen entre las dos?",
    ],
    half: [
      "¿Cuál es la mitad de {a}?",
      "{answer} + {answer} = {a}, así que la mitad de {a} es {answer}.",
      "Repartes {a} {items} en dos partes iguales para {place}. ¿Cuántos hay en cada parte?",
    ],
    multiply: [
      "Calcula {a} × {b}.",
      "{a} grupos de {b}: {a} × {b} = {answer}.",
      "En {place} preparas {a} grupos de {b} {items}. ¿Cuántos son en total?",
    ],
    divide: [
      "Calcula {a} ÷ {b}.",
      undefined,
      "En {place} repartes {a} {items} por igual entre {b} cajas. ¿Cuántos van en cada caja?",
    ],
    decimal: [
      "Calcula {x} + {y}.",
      "Se alinean las comas: {x} + {y} = {answer}.",
      "Para {place} juntas {x} kg y {y} kg de material. ¿Cuál es la masa total en kg?",
    ],
    fraction: [
      "¿Cuánto es {numerator}/{denominator} de {total}?",
      "Una parte es {total} ÷ {denominator} = {share}. Se toma{numerator||n} {numerator} {numerator|parte|partes}: {answer}.",
      "Reservas {numerator}/{denominator} de {total} {items} para {place}. ¿Cuántos reservas?",
    ],
    proportion: [
      "{count} {goods} cuestan {cost} monedas. Al mismo precio por unidad, ¿cuánto cuestan {target} {goods}?",
      "Precio por unidad: {cost} ÷ {count} = {unit} monedas. Total: {unit} × {target} = {answer} monedas.",
    ],
    percentage: [
      "Calcula el {rate} % de {total}.",
      "{rate} % significa {rate}/100: {total} × {rate} ÷ 100 = {answer}.",
      "Para {place} reservas el {rate} % de {total} {items}. ¿Cuántos reservas?",
    ],
    signed: [
      "Calcula {a} + {(b)}.",
      "{a} + {(b)} = {answer}. Sumar un número positivo aumenta el valor; sumar uno negativo lo disminuye. Sumar cero no lo cambia.",
    ],
    equation: ["Halla x: x {+a} = {b}.", "Se aplica la operación inversa a los dos miembros: x = {b} − {(a)} = {answer}."],
    affine: ["Halla x: {a}x {+b} = {c}.", "{a}x = {c} − {(b)} = {rest}. Se divide entre {a}: x = {answer}."],
    power: ["Calcula {base}^{exponent}."],
    pythagoras: [
      "Los catetos de un triángulo rectángulo miden {a} cm y {b} cm. ¿Cuánto mide la hipotenusa, en cm?",
      "Teorema de Pitágoras: c² = {a}² + {b}² = {square}. Como {answer}² = {square}, c = {answer} cm.",
    ],
    slope: ["¿Cuál es la pendiente de la recta que pasa por A({x1}; {y1}) y B({x2}; {y2})?"],
    polynomial: [
      "Sea f(x) = {a}x² {+b}x {+c}. Calcula f({x}).",
      "Se sustituye x por {x}: {a} × {(x)}² {+b} × {(x)} {+c} = {answer}.",
    ],
    derivative: ["Sea f(x) = {a}x² {+b}x {+c}. Calcula f’({x})."],
    sequence: ["Una sucesión aritmética tiene u₀ = {start} y diferencia {step}. ¿Cuánto vale u{n}?"],
    logarithm: [
      "Calcula ln(e^{(exponent)}).",
      "El logaritmo neperiano y la exponencial son funciones inversas: ln(e^a) = a. Aquí el resultado es {answer}.",
    ],
    combinations: [
      "Hay {n} instrumentos distintos. ¿Cuántas parejas de dos instrumentos puedes elegir, sin tener en cuenta el orden?",
      "Hay {n} × {others} elecciones ordenadas. Cada pareja se cuenta dos veces: {n} × {others} ÷ 2 = {answer}.",
    ],
  },
});
