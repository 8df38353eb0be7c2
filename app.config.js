/** Adds to `app.json` what depends on the settings. */
module.exports = ({ config }) => withGoogleSignIn(withSiteLinks(withFocusAlerts(withPushes(config))));

function withPushes(config) {
  if (process.env.EXPO_PUBLIC_PUSH_PROJECT_ID?.trim()) return config;
  return { ...config, plugins: ["./tools/plugins/withoutPushes", ...config.plugins] };
}

/** Without it, an iPhone that is set to a Focus stays silent at a round's end. Apple may refuse it to a free account. */
function withFocusAlerts(config) {
  if (!process.env.APPLE_PAID_ACCOUNT?.trim()) return config;
  const entitlements = { "com.apple.developer.usernotifications.time-sensitive": true };
  return { ...config, ios: { ...config.ios, entitlements } };
}

/** On iOS the sign-in returns by a scheme that is the client id backwards; the plugin fails without one. */
function withGoogleSignIn(config) {
  const clientId = process.env.EXPO_PUBLIC_GOOGLE_IOS_CLIENT_ID?.trim();
  if (!clientId) return config;
  const iosUrlScheme = clientId.split(".").reverse().join(".");
  const plugin = ["@react-native-google-signin/google-signin", { iosUrlScheme }];
  return { ...config, plugins: [...config.plugins, plugin] };
}

/** The site whose links to card packs and to rooms open the app. */
function withSiteLinks(config) {
  const host = process.env.EXPO_PUBLIC_WEB_HOST?.trim();
  if (!host) return config;
  const links = {
    action: "VIEW",
    autoVerify: true,
    category: ["BROWSABLE", "DEFAULT"],
    // A room's path is its code: any six characters.
    data: [{ pathPrefix: "/cards/" }, { pathPattern: "/......" }, { pathPattern: "/....../" }].map(
      (path) => ({ scheme: "https", host, ...path }),
    ),
  };
  return {
    ...config,
    android: { ...config.android, intentFilters: [links] },
    ios: { ...config.ios, associatedDomains: [`applinks:${host}`] },
  };
}
