/**
 * Stands in for `stacktrace-js`, with which `jest-expo` looks for the file that asks for a native
 * module: it reads every file on the stack, down to React's, and that took a fifth of a test's time.
 * Who asks is never far.
 */
exports.getSync = function getSync() {
  const { prepareStackTrace, stackTraceLimit } = Error;
  Error.stackTraceLimit = 8;
  Error.prepareStackTrace = (_error, frames) =>
    frames
      .map((frame) => ({ fileName: frame.getFileName() ?? "" }))
      .filter(({ fileName }) => fileName !== __filename && !fileName.includes("jest-expo"));
  const { stack } = new Error();
  Object.assign(Error, { prepareStackTrace, stackTraceLimit });
  return stack;
};
