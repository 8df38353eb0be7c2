/**
 * Fixed Arabic labels for opening, closing and playing an advertisement banner.
 */
export const imageBanners = {
  ad: "إعلان",
  openHint: "يفتح الإعلان.",
  close: "إغلاق الإعلان",
  playVideo: "شغّل الفيديو",
  storageError: "تعذّر حفظ ما أغلقته من الإعلانات.",
};
