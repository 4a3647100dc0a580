/*
 * Holds requests from outside the app until a screen takes them up: a deep link, the weekly recap,
 * a receipt scan or a bulk upload. Setting one leaves the others alone, and a request stays until
 * it is set back to null or false, or the slice is cleared.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

export interface DeepLink {
  /** A route's path, without a leading slash. */
  path: string;
  /** The link's own values and `deepLinkId`, which tells two openings of one link apart. */
  query: Record<string, string>;
}

interface ScanReceiptRequest {
  source: string;
  openGallery: boolean;
}

interface BulkUploadRequest {
  files: { uri: string; type: string; name: string; size: number }[];
}

interface LinkingState {
  /** Waits here until a root that can show it stands. */
  deepLinkToOpen: DeepLink | null;
  /** Stays until the screen that reads its query clears it. */
  openedDeepLink: DeepLink | null;
  shouldShowWeeklyRecapModal: boolean;
  /**
   * Not a plain switch despite its name: the request itself, or null when there is none.
   */
  shouldOpenScanReceiptCamera: ScanReceiptRequest | null;
  shouldOpenBulkUploadFromShare: BulkUploadRequest | null;
}

/**
 * Also what `clearDeepLink` returns to, so a new field needs its resting value here.
 */
export const INITIAL_STATE: LinkingState = {
  deepLinkToOpen: null,
  openedDeepLink: null,
  shouldShowWeeklyRecapModal: false,
  shouldOpenScanReceiptCamera: null,
  shouldOpenBulkUploadFromShare: null,
};

/**
 * Does not touch `openedDeepLink`: moving a link from waiting to opened takes one dispatch for
 * each field.
 */
export const setDeepLinkToOpen = createAction<DeepLink | null>('LINKING/SET_DEEP_LINK_TO_OPEN');
export const setOpenedDeepLink = createAction<DeepLink | null>('LINKING/SET_OPENED_DEEP_LINK');
export const setShouldShowWeeklyRecapModal = createAction<boolean>('LINKING/SET_SHOULD_SHOW_WEEKLY_RECAP_MODAL');
export const setShouldOpenScanReceiptCamera = createAction<ScanReceiptRequest | null>(
  'LINKING/SET_SHOULD_OPEN_SCAN_RECEIPT_CAMERA',
);
export const setShouldOpenBulkUploadFromShare = createAction<BulkUploadRequest | null>(
  'LINKING/SET_SHOULD_OPEN_BULK_UPLOAD_FROM_SHARE',
);
/**
 * Resets the whole slice, not just the two links: a waiting recap, scan or upload request is
 * dropped as well.
 */
export const clearDeepLink = createAction('LINKING/CLEAR_DEEP_LINK');

export const linkingReducer = createReducer(INITIAL_STATE, (builder) => {
  builder
    .addCase(setDeepLinkToOpen, (state, { payload }) => {
      state.deepLinkToOpen = payload;
    })
    .addCase(setOpenedDeepLink, (state, { payload }) => {
      state.openedDeepLink = payload;
    })
    .addCase(setShouldShowWeeklyRecapModal, (state, { payload }) => {
      state.shouldShowWeeklyRecapModal = payload;
    })
    .addCase(setShouldOpenScanReceiptCamera, (state, { payload }) => {
      state.shouldOpenScanReceiptCamera = payload;
    })
    .addCase(setShouldOpenBulkUploadFromShare, (state, { payload }) => {
      state.shouldOpenBulkUploadFromShare = payload;
    })
    .addCase(clearDeepLink, () => INITIAL_STATE);
});
