const { getDefaultConfig } = require("expo/metro-config");

const config = getDefaultConfig(__dirname);

// The settings and app.json are written into the code, so what was built with others must not be used again.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith("EXPO_PUBLIC_"));
config.cacheVersion = JSON.stringify([config.cacheVersion, settings.sort(), require("./app.json")]);

config.transformer.minifierPath = require.resolve("./tools/minify");

// In the build for browsers a module is run when one of its names is first used: many never are before home shows.
const { getTransformOptions } = config.transformer;
config.transformer.getTransformOptions = async (entryPoints, options, getDependencies) => {
  const given = await getTransformOptions(entryPoints, options, getDependencies);
  const inlineRequires = options.platform === "web" && !options.dev;
  return { ...given, transform: { ...given.transform, inlineRequires } };
};

module.exports = config;
