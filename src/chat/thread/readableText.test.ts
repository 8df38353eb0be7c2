/*
 * Checks that brackets in code and formulas survive while stage directions go, even in an unclosed
 * fence, and that stray dollars or backticks protect nothing.
 */
import { readableText } from "./readableText";

test.each([
  ["حسنًا [laughs] اكتب `a[i] = b[j]` هنا [sighs].", "حسنًا اكتب `a[i] = b[j]` هنا."],
  ["```\na[i] = b[j]\n```\nتم [laughs]", "```\na[i] = b[j]\n```\nتم"],
  ["```\na[i] = b[j]", "```\na[i] = b[j]"],
  ["$x[n]$ و $$y[k]$$ و \\(z[i]\\) و \\[w[j]\\]", "$x[n]$ و $$y[k]$$ و \\(z[i]\\) و \\[w[j]\\]"],
  ["ثمنه 5$ [laughs]\nأو 6$", "ثمنه 5$ \nأو 6$"],
  ["علامة ` وحدها [laughs] هنا", "علامة ` وحدها هنا"],
])("%j reads as %j", (text, read) => {
  expect(readableText(text)).toBe(read);
});
