/** How the companion stands on a past week's island: the more flowers, the livelier. */
export type WeekPose = "calm" | "wave" | "gift";

/** `moving` plays once, from `still` back to `still`. Both have the shape of a clip. */
export interface PosePictures {
  still: number;
  moving: number;
}

export const weekPosePictures: Record<WeekPose, PosePictures> = {
  calm: {
    still: require("@assets/wyla-video/wyla-week-calm-still.webp"),
    moving: require("@assets/wyla-video/wyla-week-calm.webp"),
  },
  wave: {
    still: require("@assets/wyla-video/wyla-week-wave-still.webp"),
    moving: require("@assets/wyla-video/wyla-week-wave.webp"),
  },
  gift: {
    still: require("@assets/wyla-video/wyla-week-gift-still.webp"),
    moving: require("@assets/wyla-video/wyla-week-gift.webp"),
  },
};
