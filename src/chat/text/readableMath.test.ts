/*
 * Checks scripts on prose and readableMath on LaTeX, each with a table of source and expected
 * text. The two differ on purpose: "10^{-3}" stays as it is in prose, but a formula loses the
 * braces and reads "10^-3".
 */
import { readableMath, scripts } from "./readableMath";

// Rows that come back unchanged guard the limits: a bare exponent has at most three digits, so
// "x^1234" is not touched.
test.each([
  ["x^2 و x^{10} و (a+b)^2", "x² و x¹⁰ و (a+b)²"],
  ["Ca^{2+} Na^+ H_2O x_{12} x_2^3", "Ca²⁺ Na⁺ H₂O x₁₂ x₂³"],
  ["x^{2}y", "x²y"],
  ["{x^2} {x_1}", "{x²} {x₁}"],
  ["x^2-(a) x^2+\\pi x^2+1", "x²-(a) x²+\\pi x²+1"],
  ["x^n e^{-x} 10^{-3} x^1234 x^0.5", "x^n e^{-x} 10^{-3} x^1234 x^0.5"],
])("in prose, %s", (text, expected) => {
  expect(scripts(text)).toBe(expected);
});

// Nested commands resolve from the inside: "\frac{1}{2}" becomes "1/2", whose slash then earns it
// parentheses as a numerator, giving "(1/2)/3".
test.each([
  ["\\frac{a+b}{2}", "(a+b)/2"],
  ["\\frac{\\frac{1}{2}}{3}", "(1/2)/3"],
  ["\\frac{2.5}{x_1}", "2.5/(x₁)"],
  ["\\frac{x^2}{2}", "(x²)/2"],
  ["\\frac{\\sqrt{2}}{2}", "(√2)/2"],
  ["\\frac{-b \\pm \\sqrt{b^2-4ac}}{2a}", "(-b ± √(b²-4ac))/2a"],
  ["2\\frac{1}{2}", "2 1/2"],
  ["a\\cdot\\frac{b}{c}", "a·b/c"],
  ["\\sqrt{x+1}", "√(x+1)"],
  ["\\sqrt{\\frac{a}{b}}", "√(a/b)"],
  ["\\sqrt[3]{x+1}", "√[3](x+1)"],
  ["\\sqrt{x}^2", "√x²"],
  ["x^{n+1} a_{n-1} x^{2.5}", "x^(n+1) a_(n-1) x^2.5"],
  ["10^{-3} e^{-x} x^2y", "10^-3 e^-x x²y"],
  ["\\alpha \\leq \\sqrt{x}", "α ≤ √x"],
  ["\\text{speed} = \\dfrac{d}{t}", "speed = d/t"],
  ["\\left( a + b \\right)^2", "( a + b )²"],
  ["\\sin\\theta \\quad 30^{\\circ}", "sinθ 30°"],
  ["\\{1, 2\\} 5\\%", "{1, 2} 5%"],
  ["\\Gamma \\leftarrow \\constructor", "Gamma leftarrow constructor"],
  ["\\, {} \\;", ""],
])("as a formula, %s", (source, expected) => {
  expect(readableMath(source)).toBe(expected);
});
