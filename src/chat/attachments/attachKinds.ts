/**
 * The ways to attach something; the type derives from this list, so a new kind without an icon
 * fails to compile.
 */
export const ATTACH_KINDS = ["camera", "photos", "pdf", "youtube"] as const;
export type AttachKind = (typeof ATTACH_KINDS)[number];

export const ATTACH_ICONS: Record<AttachKind, string> = {
  camera: "camera-outline",
  photos: "image-outline",
  pdf: "file-document-outline",
  youtube: "play-box-outline",
};
