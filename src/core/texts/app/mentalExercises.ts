export const mentalExercises = {};
