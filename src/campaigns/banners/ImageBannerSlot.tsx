import type { ImageBannerSlotProps } from "./BannerArea";
import { useImageBanners } from "./ImageBannerProvider";

/** Where a screen shows its image banner. Without one it takes no room. */
export function ImageBannerSlot(props: ImageBannerSlotProps) {
  const banners = useImageBanners();
  return banners ? <banners.Area {...props} store={banners.store} /> : null;
}
