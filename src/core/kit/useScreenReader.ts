import { useEffect, useState } from "react";
import { followScreenReader } from "@/platform/view/screenReader";

/** Whether a screen reader runs; false where the device does not tell. */
export function useScreenReader(): boolean {
  const [isOn, setOn] = useState(false);
  useEffect(() => followScreenReader(setOn), []);
  return isOn;
}
