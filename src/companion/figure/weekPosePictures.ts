/** How the companion stands on a past week's island: the more flowers, the livelier. */
export type WeekPose = "calm" | "wave" | "gift";

/** `moving` plays once and ends on `still`. Both have the shape of a clip. */
export interface PosePictures {
  still: number;
  moving: number;
}

/** The figure is not painted yet; an island whose pose has no pictures shows the pot alone. */
export const weekPosePictures: Partial<Record<WeekPose, PosePictures>> = {};
