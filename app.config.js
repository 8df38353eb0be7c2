/** Adds to `app.json` what depends on the settings: the site whose links to card packs open the app. */
module.exports = ({ config }) => {
  const host = process.env.EXPO_PUBLIC_WEB_HOST?.trim();
  if (!host) return config;
  const links = {
    action: "VIEW",
    autoVerify: true,
    category: ["BROWSABLE", "DEFAULT"],
    data: { scheme: "https", host, pathPrefix: "/cards/" },
  };
  return {
    ...config,
    android: { ...config.android, intentFilters: [links] },
    ios: { ...config.ios, associatedDomains: [`applinks:${host}`] },
  };
};
