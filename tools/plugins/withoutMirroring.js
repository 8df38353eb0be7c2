const { AndroidConfig, withAndroidManifest } = require("expo/config-plugins");

/**
 * The app's components lay themselves out from right to left, so Android must not mirror them
 * once more on a phone set to Arabic. A setting made at run time comes too late for the first screen.
 */
module.exports = (config) =>
  withAndroidManifest(config, (native) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(native.modResults);
    application.$["android:supportsRtl"] = "false";
    // Libraries may ask for the opposite.
    application.$["tools:replace"] = "android:supportsRtl";
    return native;
  });
