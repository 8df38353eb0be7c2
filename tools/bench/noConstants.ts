/**
 * Has no setting at all, for importers that want a default export.
 */
export default {};
