/*
 * Holds the tables that the sample household's life is drawn from: habits that chance picks from,
 * words for the names of seldom visited shops, and bills that fall on fixed days. Accounts appear
 * only as roles, which are matched to real accounts when the rows are written. Amounts are in
 * dollars here and become cents when drafted; habits give positive ranges that turn into spending,
 * while bills carry their own sign.
 */
import type { SystemCategory } from '../../categories/defaults.ts';
import type { DefaultTag } from '../../tags/tags.ts';

/** The part that an account plays in the sample household's life. */
export type Role = 'checking' | 'savings' | 'ownerCard' | 'partnerCard' | 'cash' | 'business' | 'brokerage';

export interface Habit {
  category: SystemCategory;
  /**
   * An average and also a weight. All of HABITS together come to 60.85 a month, about two
   * purchases a day, so raising one figure adds purchases and makes the other habits a smaller
   * share of them.
   */
  perMonth: number;
  /**
   * Positive, lowest first. The sign is turned when a purchase is drafted, so a negative range
   * here would become income.
   */
  dollars: [min: number, max: number];
  /** Earlier ones are visited more often. */
  merchants: string[];
  /**
   * One of these is picked for each purchase, so groceries with both cards and checking spread
   * over three accounts.
   */
  paidWith: Role[];
}

/**
 * Habits that name no accounts all hold this same array, so changing it in place through one of
 * them would change the others.
 */
const CARDS: Role[] = ['ownerCard', 'partnerCard'];

/**
 * Pays by card unless told otherwise, since most everyday purchases here go that way.
 */
const habit = (
  category: SystemCategory,
  perMonth: number,
  dollars: Habit['dollars'],
  merchants: string[],
  paidWith = CARDS,
): Habit => ({ category, perMonth, dollars, merchants, paidWith });

/** What the household buys as the mood takes it. All names are made up. */
export const HABITS = [
  habit(
    'groceries',
    10,
    [24, 190],
    ['Greenleaf Market', 'Harvest & Pine', 'Bulk Barrel', 'Nori Asian Grocer'],
    [...CARDS, 'checking'],
  ),
  habit('groceries', 3, [12, 42], ['Saturday Farmers Market', 'Old Mill Bakery'], ['cash']),
  habit('coffee_shops', 13, [4, 13], ['Little Wren Coffee', 'Café Solana', 'Third Rail Roasters']),
  habit(
    'restaurants',
    9,
    [15, 105],
    ['Taquería Paloma', 'Ember Pizza', 'Lotus & Lime', 'Juniper Diner', 'The Copper Kettle', 'Saffron House'],
  ),
  habit('fuel', 3.5, [34, 62], ['Summit Fuel', 'Roadrunner Gas']),
  habit('public_transit', 3, [3, 12], ['Metro Valley Transit'], ['ownerCard']),
  habit('taxi', 1.2, [11, 38], ['Zipline Rides']),
  habit('parking', 1.5, [3, 18], ['Downtown Parking']),
  habit('shopping', 4, [11, 135], ['Parcel & Post', 'Marlow Department Store', 'Foxglove Books']),
  habit('household_supplies', 2, [12, 75], ['Bulk Barrel', 'Parcel & Post']),
  habit('clothing', 1.3, [28, 160], ['Thread & Timber', 'Marlow Department Store', 'Northbound Outfitters']),
  habit('electronics', 0.25, [40, 480], ['Circuit Corner', 'Parcel & Post']),
  habit('home_improvement', 1, [14, 220], ['Hollis Hardware', 'Fernhill Garden Center']),
  habit('entertainment', 2, [14, 85], ['Orpheum Cinema', 'Lucky Pin Lanes', 'Riverside Playhouse']),
  habit('personal_care', 1, [28, 85], ['Fringe Hair Studio']),
  habit('pets', 1.3, [18, 110], ['Wag & Whisker', 'Maple Street Vet']),
  habit('medical', 1.2, [9, 90], ['Bellwood Pharmacy', 'Lakeside Family Clinic']),
  habit('auto_maintenance', 0.3, [55, 420], ["Gus's Garage"]),
  habit('gifts', 0.8, [20, 110], ['Poppy Flowers', 'Foxglove Books']),
  habit('office_supplies', 1.5, [14, 120], ['Inkwell Art Supply', 'Proof Print Shop'], ['business']),
];

/** The thousands of shops that a household comes to once, or seldom, each named by a word of every line. */
export const SELDOM_SHOPS = [
  'Alder Amber Birch Cedar Cobalt Copper Coral Elder Hazel Indigo Ivory Linden Maple Ochre Rowan Silver',
  'Anchor Arrow Beacon Bridge Canyon Feather Harbor Lantern Meadow Orchard Pebble Quarry Ridge Sparrow Thicket Willow',
  'Bakery Barbers Books Café Cellars Cycles Deli Diner Florist Gallery Garage Grill Hardware Hotel Optics Supply',
].map((words) => words.split(' '));

/**
 * Something that recurs on a calendar day, income as well as expense. Its drafts are marked as
 * recurring, which keeps them from being pending or up for review.
 */
export interface Bill {
  merchant: string;
  category: SystemCategory;
  /**
   * Has to equal the day of the date, so a bill on the 31st would be skipped in shorter months.
   * The bills below stay at the 28th or earlier.
   */
  dayOfMonth: number;
  /** Signed; a pair for an amount that varies. */
  dollars: number | [min: number, max: number];
  /**
   * For a transfer, the account that the money leaves. The other side is drafted with the opposite
   * sign, so -700 on checking becomes 700 on savings.
   */
  role: Role;
  /** Absent for every month. */
  months?: number[];
  /**
   * Takes effect only if the household has a tag of this name.
   */
  tag?: DefaultTag;
  /** The account that the money arrives in, for a transfer. */
  to?: Role;
  /** Belongs to the business that has no account of its own. */
  isSideline?: boolean;
  /** What it was until some months ago. */
  formerly?: number;
}

/**
 * Puts the day first, so that the table reads like a calendar, and books on checking by default.
 * Extras that aren't given stay absent, which for months means that the bill is due every month.
 * With formerly at -60 and dollars at -70, a bill costs 60 dollars on days more than 130 days ago
 * and 70 since then.
 */
const bill = (
  dayOfMonth: number,
  merchant: string,
  category: SystemCategory,
  dollars: Bill['dollars'],
  role: Role = 'checking',
  more: Pick<Bill, 'months' | 'tag' | 'to' | 'isSideline' | 'formerly'> = {},
): Bill => ({ dayOfMonth, merchant, category, dollars, role, ...more });

/** What comes and goes by the calendar. Over a year, about as much leaves each account as arrives. */
export const BILLS = [
  bill(1, 'Brightwater Labs Payroll', 'paychecks', 3184.62),
  bill(15, 'Brightwater Labs Payroll', 'paychecks', 3184.62),
  bill(9, 'Kestrel Publishing', 'business_income', [1500, 2600], 'business'),
  bill(22, 'Tandem Creative', 'business_income', [900, 2100], 'business'),
  bill(28, 'Savings Interest', 'interest', [68, 84], 'savings'),

  bill(2, 'Hearthmere Home Loans', 'mortgage', -2140),
  bill(6, 'Axlewood Auto Finance', 'auto_payment', -385),
  bill(5, 'Little Acorns Preschool', 'child_care', -1680),
  bill(8, 'Valley Power & Gas', 'gas_and_electric', [-196, -104]),
  bill(11, 'City Water Works', 'water', [-78, -52]),
  bill(17, 'Evergreen Mutual', 'insurance', -168.5),
  bill(12, 'Skylark Fiber', 'internet', -70, 'ownerCard', { formerly: -60 }),
  bill(19, 'Beacon Mobile', 'phone', -96.4, 'ownerCard'),
  bill(28, 'Larkspur Wireless', 'phone', -45, 'partnerCard'),
  bill(4, 'Ironwood Gym', 'fitness', -64, 'partnerCard'),
  bill(7, 'Reelhouse', 'subscriptions', -15.99, 'ownerCard', { tag: 'Subscription' }),
  bill(21, 'Tunewell', 'subscriptions', -16.99, 'partnerCard', { tag: 'Subscription' }),
  bill(24, 'Neighbors Food Bank', 'charity', -50, 'ownerCard', { tag: 'Tax' }),
  bill(13, 'Bright Smile Dental', 'dentist', [-190, -95], 'partnerCard', { months: [3, 9] }),
  bill(5, 'Easel Design Suite', 'business_software', -59.99, 'business', { tag: 'Subscription' }),
  bill(15, 'Estimated Tax Payment', 'taxes', -2100, 'business', { months: [1, 4, 6, 9], tag: 'Tax' }),

  bill(10, 'Fig & Thistle Grocers', 'business_income', 118, 'checking', { isSideline: true }),
  bill(14, 'Smoke & Comb Supplies', 'office_supplies', -87.4, 'checking', { isSideline: true }),
  bill(23, 'Copperpot Shared Kitchen', 'business_software', -75, 'checking', { isSideline: true }),

  bill(26, "Owner's Draw", 'transfer', -2600, 'business', { to: 'checking' }),
  bill(3, 'Transfer to Savings', 'transfer', -700, 'checking', { to: 'savings' }),
  bill(16, 'Transfer to Brokerage', 'transfer', -800, 'checking', { to: 'brokerage' }),
  bill(10, 'Cash Withdrawal', 'transfer', -60, 'checking', { to: 'cash' }),
];
