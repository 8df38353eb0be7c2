/** Places of the study cards that other texts send the user to by name. */
export const cardNames = {
  mistakes: "أخطائي",
  selfTest: "اختبر نفسك",
  drafts: "مسودات وايلا",
  library: "المجموعات الجاهزة",
};
