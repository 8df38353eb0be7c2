// Both flows are loaded through this one file. What two lazy files have in common is built into the
// browser's shared code, which every start loads.
export { NewUserOnboarding } from "./flow/NewUserOnboarding";
export { WelcomeBack } from "./welcome/WelcomeBack";
