const { join } = require("node:path");
const { getDefaultConfig } = require("expo/metro-config");

const config = getDefaultConfig(__dirname);
// It has no packages of its own: it must be made of the very same as the app.
const packages = join(__dirname, "../../../node_modules");
config.watchFolders = [packages];
config.resolver.nodeModulesPaths = [packages];

module.exports = config;
