/**
 * Bundled pictures for stories, each given as React Native's number for the asset.
 */
export const COINS_IMAGE = require('./coins-with-plant.jpg') as number;
export const TAX_FORMS_IMAGE = require('./tax-forms-with-calculator.jpg') as number;
export const BANKNOTES_IMAGE = require('./hundred-dollar-bills.jpg') as number;
