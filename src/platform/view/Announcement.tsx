import { useEffect } from "react";
import { AccessibilityInfo } from "react-native";

export interface AnnouncementProps {
  text: string | null;
}

/** A screen reader says each new text. Mount it before its first text; nothing is drawn. */
export function Announcement({ text }: AnnouncementProps) {
  useEffect(() => {
    if (text) AccessibilityInfo.announceForAccessibility(text);
  }, [text]);
  return null;
}
