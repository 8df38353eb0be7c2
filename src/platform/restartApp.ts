import { reloadAppAsync } from "expo";

/** Runs the app's code anew, as after it was closed. */
export const restartApp = () => reloadAppAsync();
