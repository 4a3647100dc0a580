export {
  Common_GetSpinwheelCreditScoreSnapshotsDocument as GET_SPINWHEEL_CREDIT_SCORE_SNAPSHOTS,
  Common_ToggleCreditScoreTrackingDocument as MUTATION_TOGGLE_CREDIT_SCORE_TRACKING,
} from '@common/generated/graphql';
