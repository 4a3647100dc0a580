/*
 * Supplies the choices of an address form: the countries for a picker, and the labels and the
 * state or province options that go with a country. The option lists share one shape, with a code
 * as the value and a name as the label.
 */
import { COUNTRIES } from '@common/rules/household';

export const DEFAULT_COUNTRY = 'US';
const CANADA = 'CA';

/**
 * A country added to `COUNTRIES` needs a name here too, since the options look up their labels by
 * value.
 */
const COUNTRY_NAMES = { [DEFAULT_COUNTRY]: 'United States', [CANADA]: 'Canada', '': 'Other' };
export const COUNTRY_OPTIONS = COUNTRIES.map((value) => ({ value, label: COUNTRY_NAMES[value] }));

/**
 * Turns `{ AB: 'Alberta' }` into `[{ value: 'AB', label: 'Alberta' }]`. The options keep the order
 * in which the names are written.
 */
const toOptions = (names: Record<string, string>) => Object.entries(names).map(([value, label]) => ({ value, label }));

const CANADA_PROVINCE_OPTIONS = toOptions({
  AB: 'Alberta',
  BC: 'British Columbia',
  MB: 'Manitoba',
  NB: 'New Brunswick',
  NL: 'Newfoundland and Labrador',
  NS: 'Nova Scotia',
  NT: 'Northwest Territories',
  NU: 'Nunavut',
  ON: 'Ontario',
  PE: 'Prince Edward Island',
  QC: 'Quebec',
  SK: 'Saskatchewan',
  YT: 'Yukon',
});

/**
 * CA is California here but Canada among the countries, so a state code has to be read together
 * with its country.
 */
const STATE_OPTIONS = toOptions({
  AL: 'Alabama',
  AK: 'Alaska',
  AZ: 'Arizona',
  AR: 'Arkansas',
  CA: 'California',
  CO: 'Colorado',
  CT: 'Connecticut',
  DC: 'District of Columbia',
  DE: 'Delaware',
  FL: 'Florida',
  GA: 'Georgia',
  HI: 'Hawaii',
  ID: 'Idaho',
  IL: 'Illinois',
  IN: 'Indiana',
  IA: 'Iowa',
  KS: 'Kansas',
  KY: 'Kentucky',
  LA: 'Louisiana',
  ME: 'Maine',
  MD: 'Maryland',
  MA: 'Massachusetts',
  MI: 'Michigan',
  MN: 'Minnesota',
  MS: 'Mississippi',
  MO: 'Missouri',
  MT: 'Montana',
  NE: 'Nebraska',
  NV: 'Nevada',
  NH: 'New Hampshire',
  NJ: 'New Jersey',
  NM: 'New Mexico',
  NY: 'New York',
  NC: 'North Carolina',
  ND: 'North Dakota',
  OH: 'Ohio',
  OK: 'Oklahoma',
  OR: 'Oregon',
  PA: 'Pennsylvania',
  RI: 'Rhode Island',
  SC: 'South Carolina',
  SD: 'South Dakota',
  TN: 'Tennessee',
  TX: 'Texas',
  UT: 'Utah',
  VT: 'Vermont',
  VA: 'Virginia',
  WA: 'Washington',
  WV: 'West Virginia',
  WI: 'Wisconsin',
  WY: 'Wyoming',
});

/** How an address is written in a country. All but Canada's are asked for as in the United States. */
export const getAddressForm = (country: string | null | undefined) =>
  country === CANADA
    ? { stateLabel: 'Province', stateOptions: CANADA_PROVINCE_OPTIONS, zipCodeLabel: 'Postal Code' }
    : { stateLabel: 'State', stateOptions: STATE_OPTIONS, zipCodeLabel: 'Zip Code' };
