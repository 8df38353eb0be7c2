// The preset's native animations end at once and change nothing. Computed in JavaScript, frame
// by frame, the same animations show a test what the user sees.
const helper = "react-native/src/private/animated/NativeAnimatedHelper";

jest.doMock(helper, () => {
  const actual = jest.requireActual(helper);
  actual.default.shouldUseNativeDriver = () => false;
  return actual;
});
