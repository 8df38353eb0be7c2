// What stores import of the screens' packages; a measurement opens no page and draws no icon.
export const router = {};
export const useIsFocused = () => false;
export const useNavigation = () => ({});
export default { glyphMap: {} };
