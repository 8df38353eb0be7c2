const { getDefaultConfig } = require("expo/metro-config");

const config = getDefaultConfig(__dirname);

// The settings are written into the code, so what was built with others must not be used again.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith("EXPO_PUBLIC_"));
config.cacheVersion = JSON.stringify([config.cacheVersion, settings.sort()]);

// In a browser a module is run when something of it is first used: the start has no need of most.
const { getTransformOptions } = config.transformer;
config.transformer.getTransformOptions = async (entryPoints, options, getDependencies) => {
  const given = await getTransformOptions(entryPoints, options, getDependencies);
  return { ...given, transform: { ...given.transform, inlineRequires: options.platform === "web" } };
};

module.exports = config;
