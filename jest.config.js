// Tests speak of local days and hours; a zone whose clock changes at midnight finds more faults.
// Set here, because inside a test the zone of the process can no longer be changed.
process.env.TZ ??= "Africa/Cairo";

/** Jest has no `import()` of its own. Without looking for other settings beside each file, it starts sooner. */
const babel = {
  configFile: false,
  babelrc: false,
  presets: ["expo/internal/babel-preset"],
  plugins: [require.resolve("./tests/importAsRequire.js")],
};

const common = {
  runtime: "<rootDir>/tests/runtime.js",
  resolver: "react-native-worklets/jest/resolver",
  moduleNameMapper: {
    "^stacktrace-js$": "<rootDir>/tests/nearStack.js",
    "^@/(.*)$": "<rootDir>/src/$1",
    "^@assets/(.*)$": "<rootDir>/assets/$1",
    "^@tests/(.*)$": "<rootDir>/tests/$1",
  },
  transformIgnorePatterns: [
    "/node_modules/(?!(.pnpm|react-native|@react-native|@react-native-community|expo|@expo|react-navigation|@react-navigation|standard-navigation|idb-keyval|@noble))",
    "/node_modules/react-native-reanimated/plugin/",
    "/node_modules/@react-native/babel-preset/",
    // Large, and published as plain code.
    "/node_modules/react-native/Libraries/Renderer/implementations/",
    "/node_modules/react-native-(paper|screens|svg)/lib/commonjs/",
  ],
};

/** Modules of `src/platform` have a test double `x.fake.ts` beside them, which is found first. */
const unit = {
  ...common,
  displayName: "unit",
  preset: "jest-expo",
  moduleFileExtensions: ["fake.ts", "fake.tsx", "ts", "tsx", "js", "jsx", "json", "node"],
  testMatch: ["<rootDir>/src/**/*.test.{ts,tsx}", "<rootDir>/{tests,tools}/**/*.test.{ts,tsx}"],
  testPathIgnorePatterns: ["/node_modules/", "<rootDir>/tests/phone/"],
  transform: {
    "\\.[jt]sx?$": ["babel-jest", { ...babel, caller: { name: "metro", bundler: "jest", platform: "ios" } }],
  },
  setupFiles: [
    "<rootDir>/tests/plainClock.js",
    "react-native-gesture-handler/jestSetup.js",
    "<rootDir>/tests/mocks.ts",
    "<rootDir>/tests/engine.ts",
  ],
  setupFilesAfterEnv: ["<rootDir>/tests/setup.ts"],
};

/** The phone's own files, compiled as for an Android build. */
const phone = {
  ...common,
  displayName: "phone",
  preset: "jest-expo/android",
  moduleFileExtensions: [
    ...["android.", "native.", ""].flatMap((kind) => ["ts", "tsx", "js", "jsx"].map((end) => kind + end)),
    "json",
    "node",
  ],
  testMatch: ["<rootDir>/tests/phone/**/*.test.{ts,tsx}"],
  transform: {
    "\\.[jt]sx?$": [
      "babel-jest",
      {
        ...babel,
        caller: {
          name: "metro",
          bundler: "metro",
          platform: "android",
          engine: "hermes",
          supportsReactCompiler: true,
        },
      },
    ],
  },
  setupFiles: [
    "<rootDir>/tests/plainClock.js",
    "react-native-gesture-handler/jestSetup.js",
    "<rootDir>/tests/engine.ts",
  ],
  setupFilesAfterEnv: ["<rootDir>/tests/phone/setup.ts"],
};

module.exports = {
  projects: [unit, phone],
  // The first drawing of a large screen takes its time on a busy machine.
  testTimeout: 30_000,
};
