// Tests speak of local days and hours; a zone whose clock changes at midnight finds more faults.
// Set here, because inside a test the zone of the process can no longer be changed.
process.env.TZ ??= "Africa/Cairo";

/** Modules of `src/platform` have a test double `x.fake.ts` beside them, which is found first. */
module.exports = {
  preset: "jest-expo",
  resolver: "react-native-worklets/jest/resolver",
  moduleFileExtensions: ["fake.ts", "fake.tsx", "ts", "tsx", "js", "jsx", "json", "node"],
  moduleNameMapper: {
    "^@/(.*)$": "<rootDir>/src/$1",
    "^@assets/(.*)$": "<rootDir>/assets/$1",
    "^@tests/(.*)$": "<rootDir>/tests/$1",
  },
  testMatch: ["<rootDir>/src/**/*.test.{ts,tsx}", "<rootDir>/{tests,tools}/**/*.test.{ts,tsx}"],
  // The first drawing of a large screen takes its time on a busy machine.
  testTimeout: 30_000,
  setupFiles: ["react-native-gesture-handler/jestSetup.js", "<rootDir>/tests/mocks.ts"],
  setupFilesAfterEnv: ["<rootDir>/tests/setup.ts"],
  transformIgnorePatterns: [
    "/node_modules/(?!(.pnpm|react-native|@react-native|@react-native-community|expo|@expo|react-navigation|@react-navigation|standard-navigation|idb-keyval))",
    "/node_modules/react-native-reanimated/plugin/",
  ],
};
