const { AndroidConfig, withAndroidManifest, withAppDelegate } = require("expo/config-plugins");

/**
 * The app's components lay themselves out from right to left, so the system must not mirror them
 * once more on a phone set to Arabic. A setting made at run time comes too late for the first screen.
 */
module.exports = (config) => withoutAppleMirroring(withoutAndroidMirroring(config));

function withoutAndroidMirroring(config) {
  return withAndroidManifest(config, (native) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(native.modResults);
    application.$["android:supportsRtl"] = "false";
    // Libraries may ask for the opposite.
    application.$["tools:replace"] = "android:supportsRtl";
    return native;
  });
}

const START = "    let delegate = ReactNativeDelegate()\n";
const LEFT_TO_RIGHT = `    RCTI18nUtil.sharedInstance()?.allowRTL(false)
    RCTI18nUtil.sharedInstance()?.forceRTL(false)
`;

function withoutAppleMirroring(config) {
  return withAppDelegate(config, (native) => {
    const { contents } = native.modResults;
    if (contents.includes(LEFT_TO_RIGHT)) return native;
    if (!contents.includes(START)) throw new Error("The AppDelegate starts React Native in another way");
    native.modResults.contents = contents.replace(START, LEFT_TO_RIGHT + START);
    return native;
  });
}
