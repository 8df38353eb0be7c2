/** For `Animated`: the phone moves things apart from the script. */
export const useNativeDriver = true;
