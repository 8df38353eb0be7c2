const SUPERSCRIPT_DIGITS = "⁰¹²³⁴⁵⁶⁷⁸⁹";
const SUBSCRIPT_DIGITS = "₀₁₂₃₄₅₆₇₈₉";

/** Unbraced, a sign is an ion's charge only where no operand follows, and "^0.5" is no power of 0. */
const SUPERSCRIPT =
  /([A-Za-z\u0370-\u03FF\d)\]₀-₉])\^(?:\{(\d{0,3}[+\-−]?)\}|(\d{0,3}(?:[+\-−](?![([{|\\√\u0370-\u03FF]))?)(?![\dA-Za-z]|\.\d))/g;
const SUBSCRIPT = /([A-Za-z\u0370-\u03FF)])_(?:\{(\d{1,3})\}|(\d{1,3})(?!\d))/g;

const FONT = /\\(?:text|mathrm|mathbf|mathit|operatorname)\s*\{([^{}]*)\}/g;
const ARGUMENT = /(\\sqrt(?:\[[^\]\\]*\])?|[\^_])\s*\{([^{}]*)\}/g;
const FRACTION = /(\d?)\\[dt]?frac\s*\{([^{}]*)\}\s*\{([^{}]*)\}/g;
const NESTING = 4;

/** Stand in for the braces of a set while those that only group are taken away. */
const SET_OPEN = "\uE000";
const SET_CLOSE = "\uE001";

const SYMBOLS = new Map(
  Object.entries({
    times: "×",
    cdot: "·",
    div: "÷",
    pm: "±",
    mp: "∓",
    leq: "≤",
    le: "≤",
    geq: "≥",
    ge: "≥",
    neq: "≠",
    ne: "≠",
    approx: "≈",
    infty: "∞",
    to: "→",
    rightarrow: "→",
    degree: "°",
    circ: "°",
    sum: "∑",
    int: "∫",
    partial: "∂",
    alpha: "α",
    beta: "β",
    gamma: "γ",
    delta: "δ",
    Delta: "Δ",
    epsilon: "ε",
    theta: "θ",
    lambda: "λ",
    mu: "μ",
    pi: "π",
    rho: "ρ",
    sigma: "σ",
    Sigma: "Σ",
    tau: "τ",
    phi: "φ",
    omega: "ω",
    Omega: "Ω",
  }),
);

/** "x^2" and "H_2O" as "x²" and "H₂O"; nothing else changes, so prose can go through it. */
export function scripts(text: string): string {
  if (!/[\^_]/.test(text)) return text;
  return text
    .replace(SUPERSCRIPT, (whole, base: string, braced?: string, bare?: string) => {
      const exponent = braced ?? bare;
      return exponent ? base + raised(exponent) : whole;
    })
    .replace(
      SUBSCRIPT,
      (_, base: string, braced?: string, bare?: string) => base + lowered(braced ?? bare ?? ""),
    );
}

/** A formula in LaTeX's notation as one line of plain text that says the same. */
export function readableMath(source: string): string {
  // Symbols first: a name would run into the text that takes the place of the command after it.
  const symbols = scripts(source)
    .replaceAll("\\{", SET_OPEN)
    .replaceAll("\\}", SET_CLOSE)
    .replace(/\\([A-Za-z]+)/g, (command, name: string) => SYMBOLS.get(name) ?? command);
  return flatten(symbols)
    .replace(/\\(?:left|right)(?![A-Za-z])\s*/g, "")
    .replace(/\\(?:[,;:! ]|q?quad)/g, " ")
    .replace(/\\([A-Za-z]+|%)/g, (_, name: string) => (name === "sqrt" ? "√" : name))
    .replace(/\^([23])(?!\.?\d)/g, (_, digit: string) => raised(digit))
    .replaceAll("^°", "°")
    .replace(/[{}]/g, "")
    .replaceAll(SET_OPEN, "{")
    .replaceAll(SET_CLOSE, "}")
    .replace(/[ \t]{2,}/g, " ")
    .trim();
}

/** From the inside out, parentheses take the place of the braces that hold something together. */
function flatten(source: string): string {
  let text = source;
  for (let pass = 0; pass < NESTING && text.includes("{"); pass++) {
    text = flattenArguments(text).replace(
      FRACTION,
      // Two and a half is not 21/2.
      (_, whole: string, top: string, bottom: string) =>
        `${whole && `${whole} `}${term(top)}/${term(bottom)}`,
    );
  }
  return flattenArguments(text);
}

function flattenArguments(text: string): string {
  return text.replace(FONT, "$1").replace(ARGUMENT, (_, command: string, content: string) => {
    const argument = content.trim();
    const standsAlone = /^[+\-−]?(?:\d+(?:\.\d+)?|\S)$/.test(argument);
    return command.replace("\\sqrt", "√") + (standsAlone ? argument : `(${argument})`);
  });
}

function term(content: string): string {
  const text = content.trim();
  return /^[\w.]+$/.test(text) ? text : `(${text})`;
}

function raised(exponent: string): string {
  return exponent.replace(/./g, (sign) => SUPERSCRIPT_DIGITS[Number(sign)] ?? (sign === "+" ? "⁺" : "⁻"));
}

function lowered(digits: string): string {
  return digits.replace(/./g, (digit) => SUBSCRIPT_DIGITS.charAt(Number(digit)));
}
