const { withEntitlementsPlist } = require("expo/config-plugins");

/**
 * Apple lets only a paid account sign an app that may receive pushes. List this before
 * `expo-notifications`: what is listed first has the last word.
 */
module.exports = (config) =>
  withEntitlementsPlist(config, (native) => {
    delete native.modResults["aps-environment"];
    return native;
  });
