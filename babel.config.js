const preset = "expo/internal/babel-preset";

/** Expo's preset. The build for browsers leaves out what every start would load and never use. */
module.exports = (api) => {
  const isBrowser = api.caller((caller) => caller?.platform === "web");
  if (!api.env("production") || !isBrowser) return { presets: [preset] };
  return {
    presets: [[preset, { worklets: false, reanimated: false }]],
    plugins: [
      // Only the components that we import, in place of the whole set.
      ["react-native-paper/babel", { mappings: require.resolve("./tools/paperMappings") }],
      // A phone needs each animation's code once more, as text for its drawing thread; a browser has none.
      ["react-native-worklets/plugin", { omitNativeOnlyData: true }],
    ],
  };
};
