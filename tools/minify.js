/**
 * Makes the code for browsers small. Terser does so on its own too, in three times the time. What it does best is
 * to give the same short names everywhere, which pack well, and that alone is left to it.
 */
const { transform } = require("esbuild");
const shortenNames = require("metro-minify-terser");

module.exports = async ({ code, config, filename, reserved }) => {
  const short = await transform(code, { minifySyntax: true, minifyWhitespace: true });
  return shortenNames({ code: short.code, filename, reserved, config: { ...config, compress: false } });
};
