/**
 * Holds the Arabic title of the meditations and the prompt to choose a session.
 */
export const meditations = {
  title: "التأملات",
  chooseSession: "اختر جلستك",
};
