const { withGradleProperties } = require("expo/config-plugins");

const KEY = "AsyncStorage_db_size_in_MB";

/**
 * Android's key-value store refuses writes beyond 6 MB. Years of habits take 3 MB, with long notes
 * some 25, and a write holds two copies for a moment. It is a limit; nothing is reserved.
 */
module.exports = (config) =>
  withGradleProperties(config, (native) => {
    const others = native.modResults.filter(({ key }) => key !== KEY);
    native.modResults = [...others, { type: "property", key: KEY, value: "96" }];
    return native;
  });
