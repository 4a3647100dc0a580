/*
 * Reads what a link or a share has asked the app to open; null or false means that nothing is
 * waiting.
 */
import type { RootState } from '../types';

export const getDeepLinkToOpen = (state: RootState) => state.linking.deepLinkToOpen;
export const getOpenedDeepLink = (state: RootState) => state.linking.openedDeepLink;
export const getShouldShowWeeklyRecapModal = (state: RootState) => state.linking.shouldShowWeeklyRecapModal;
export const getShouldOpenScanReceiptCamera = (state: RootState) => state.linking.shouldOpenScanReceiptCamera;
export const getShouldOpenBulkUploadFromShare = (state: RootState) => state.linking.shouldOpenBulkUploadFromShare;
