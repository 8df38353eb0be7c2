const part = (number: number) => `## الخطوة ${number}: المعادلة التربيعية

Delta هو اسم المميِّز، ومنه نعرف عدد الحلول قبل أن نحسبها. إن كان -4 مثلًا فلا حل حقيقيًا، وإن كان موجبًا فللمعادلة **حلّان مختلفان**، ونكتبها دائمًا على الصورة $ax^2 + bx + c = 0$

$$x = \\frac{-b + \\sqrt{b^2-4ac}}{2a}$$

1. اكتب المعاملات $a$ و $b$ و $c$ بإشاراتها.
2. احسب المميِّز، ثم خذ جذره.
3. عوّض في القانون، وتحقق من الناتج.

- الحد $x^{n+1}$ أعلى درجة من $x^n$.
- نصف جذر الاثنين هو $\\frac{\\sqrt{2}}{2}$.
- في البرمجة نحفظ الحلول في \`roots[i]\` واحدًا بعد الآخر.

\`\`\`
for i in range(2):
\troots[i] = values[j] / (2 * a)
\`\`\`

`;

/** A little over 6,000 characters, with all that an answer can hold. */
export const LONG_LESSON = `${Array.from({ length: 11 }, (_, index) => part(index + 1)).join("")}وبهذا ينتهي درسنا.`;

/** In pieces of that many characters, which the stand-in sends twenty times a second. */
export function inPieces(text: string, size: number): string[] {
  return text.match(new RegExp(`[^]{1,${size}}`, "g")) ?? [];
}
