export const ambientAudio = {};
