/**
 * Lists the country choices as values with labels, and names the one to start from.
 */
export const DEFAULT_COUNTRY = 'US';

export const COUNTRY_OPTIONS = [
  { value: 'US', label: 'United States' },
  { value: 'CA', label: 'Canada' },
  { value: '', label: 'Other' },
];
