/*
 * Suggests a category for each item on a receipt. readItemCategories does all its database reading
 * up front and returns a plain function from title to category id, which callers can use item by
 * item without waiting. That function prefers the household's remembered choice, then a guess from
 * the words of the title, then the merchant's usual category. rememberItemCategory stores choices
 * under the same title key that the look-up uses, so the two must keep deriving it alike.
 */
import { toNameKey } from '../../common/rules/names.ts';
import { listCategories } from '../categories/categories.ts';
import type { SystemCategory } from '../categories/defaults.ts';
import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import { findMerchant } from '../merchants/merchants.ts';
import { selectListed } from '../transactions/filters.ts';
import type { ReceiptContent } from './reading/parseReceipt.ts';

/** What is bought in many kinds of shops, and is the same thing in each. In the singular. */
const WORDS: Partial<Record<SystemCategory, string>> = {
  groceries:
    'milk bread egg cheese butter yogurt cream banana apple orange grape berry strawberry blueberry lemon lime peach ' +
    'avocado tomato potato onion garlic carrot lettuce spinach broccoli celery pepper cucumber mushroom pea basil ' +
    'cilantro rice pasta flour sugar cereal oat bean tortilla cracker chip cookie jam honey sauce salsa oil vinegar ' +
    'chicken beef pork turkey bacon ham sausage salmon tuna shrimp tofu juice sourdough baguette cheddar mozzarella',
  household_supplies:
    'detergent soap bleach sponge towel tissue napkin foil battery bulb cleaner dishwasher toilet trash laundry',
  personal_care: 'shampoo conditioner toothpaste toothbrush deodorant lotion razor sunscreen cosmetic',
  medical: 'ibuprofen aspirin acetaminophen bandage vitamin prescription rx cough allergy',
  pets: 'kibble litter leash',
  clothing: 'shirt tshirt sock jean jacket dress shoe sweater pant',
  electronics: 'cable charger headphone usb hdmi adapter keyboard',
  fuel: 'fuel unleaded diesel gasoline',
  home_improvement: 'screw paint roller lumber plywood stud drill hammer',
  office_supplies: 'stapler notebook envelope toner',
};

/** Where food is a meal, by the merchant's usual category or by its name. */
const KITCHENS: (string | null | undefined)[] = ['restaurants', 'coffee_shops'];
/**
 * Matches whole words only: "Corner Bar" is a kitchen, "Barber" is not.
 */
const KITCHEN_NAME =
  /\b(restaurant|diner|cafe|café|coffee|bistro|bar|pub|grill|kitchen|pizza|pizzeria|trattoria|sushi)\b/i;

/**
 * Turns WORDS round, from word to category. A word listed under two categories would keep only the
 * later one.
 */
const CATEGORY_OF_WORD = new Map(
  Object.entries(WORDS).flatMap(([category, words]) =>
    words.split(' ').map((word) => [word, category as SystemCategory] as const),
  ),
);

/** The last telling word says what a thing is: "apple shampoo", "milk bread". */
const guessByWords = (titleKey: string) =>
  titleKey
    .split(/[^\p{L}]+/u)
    .map((word) =>
      [word, word.replace(/s$/, ''), word.replace(/es$/, ''), word.replace(/ies$/, 'y')].find((form) =>
        CATEGORY_OF_WORD.has(form),
      ),
    )
    .map((form) => CATEGORY_OF_WORD.get(form ?? ''))
    .findLast(Boolean);

/** What most of the household's transactions with a merchant are filed under. */
async function findUsualCategory(scope: Scope, merchantName: string | null) {
  const merchant = merchantName ? await findMerchant(scope, toNameKey(merchantName)) : undefined;
  if (!merchant) return undefined;
  // Counts the listed transactions per category and takes the largest group. With equal counts,
  // either may come first.
  const usual = await selectListed(scope)
    .select('categoryId')
    .where('merchantId', '=', merchant.id)
    .groupBy('categoryId')
    .orderBy((eb) => eb.fn.countAll(), 'desc')
    .limit(1)
    .executeTakeFirst();
  return usual?.categoryId;
}

/** Gives the look-up from an item's title to its category: the one last chosen for it, or else a guess. */
export async function readItemCategories(scope: Scope, { items, tip }: ReceiptContent, merchantName: string | null) {
  // Nothing outside this list is ever suggested, not even a remembered choice: a category that was
  // disabled since then is passed over.
  const usable = (await listCategories(scope)).filter(
    ({ isDisabled, type, systemCategory }) => !isDisabled && type !== 'income' && systemCategory !== 'uncategorized',
  );
  const usableIds = new Set(usable.map(({ id }) => id));
  const idOfKey = new Map(usable.map(({ systemCategory, id }) => [systemCategory, id]));
  const usual = await findUsualCategory(scope, merchantName);
  // Any tip marks a restaurant, even one of 0, since only a missing tip is undefined. Otherwise
  // the merchant's name or its usual category decides.
  const isKitchen =
    tip !== undefined ||
    KITCHEN_NAME.test(merchantName ?? '') ||
    KITCHENS.includes(usable.find(({ id }) => id === usual)?.systemCategory);
  // Fetches the choices for all titles in one query. A title that wasn't among the receipt's items
  // would therefore miss its remembered choice.
  const chosen = await scope.db
    .selectFrom('itemCategory')
    .selectAll()
    .where(
      isAmong(
        'titleKey',
        items.map(({ title }) => toNameKey(title)),
      ),
    )
    .execute();
  const chosenByTitle = new Map(chosen.map(({ titleKey, categoryId }) => [titleKey, categoryId]));

  return (title: string) => {
    const titleKey = toNameKey(title);
    // Plurals are tried form by form: "tomatoes" fails as it is and as "tomatoe", then hits
    // "tomato"; "berries" ends at "berry".
    const guess = guessByWords(titleKey);
    // In a kitchen, food words say nothing about groceries: a "chicken rice" falls through to the
    // usual category. Other guesses still hold there, so "shampoo" stays personal care.
    const byWords = guess && !(isKitchen && guess === 'groceries') ? idOfKey.get(guess) : undefined;
    const guesses = [chosenByTitle.get(titleKey), byWords, usual];
    // The first candidate that exists and is usable wins. With none, the item stays without a
    // category.
    return guesses.find((id) => id && usableIds.has(id)) ?? null;
  };
}

/** Remembers a choice for the next receipt that has such an item. */
export async function rememberItemCategory({ db }: Scope, title: string, categoryId: string) {
  // A later choice for the same title replaces the earlier one, so each household keeps one per
  // title key.
  await db
    .insertInto('itemCategory')
    .values({ titleKey: toNameKey(title), categoryId })
    .onConflict((conflict) => conflict.columns(['householdId', 'titleKey']).doUpdateSet({ categoryId }))
    .execute();
}
