/** Where each name of the component set lies. Its own list lacks the themes, and one missing name brings the whole set. */
const paper = require("react-native-paper/lib/mappings.json");

const theme = (name) => ({ path: "lib/module/styles/themes", name });

module.exports = {
  ...paper,
  mappings: { ...paper.mappings, MD3DarkTheme: theme("MD3DarkTheme"), MD3LightTheme: theme("MD3LightTheme") },
};
