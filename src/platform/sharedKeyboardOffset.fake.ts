/*
 * Holds minus the keyboard's height in one value for all callers: a height of 300 gives -300. A
 * change sets it at once, without animation.
 */
import { makeMutable } from "react-native-reanimated";
import { getKeyboardHeight, onKeyboardChange } from "./keyboard";

const offset = makeMutable(-getKeyboardHeight());
onKeyboardChange(() => offset.set(-getKeyboardHeight()));

export const useSharedKeyboardOffset = () => offset;
