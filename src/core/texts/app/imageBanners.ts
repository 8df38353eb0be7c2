export const imageBanners = {};
