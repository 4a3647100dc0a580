import { mapValues, uniq } from 'es-toolkit';
import { normalize } from '../../../common/rules/names.ts';
import type { SystemCategory } from '../../categories/defaults.ts';
import { listForms } from './wordForms.ts';

/** Says nothing in a name: "the Fig & Thistle" is "Fig Thistle". */
const EMPTY_WORDS = new Set(['the', 'a', 'an', 'and', 'of', 'my', 'our', 'stuff', 'etc', 'fund', 'n']);

/** A mark or a word that no name is told by. */
export const isEmptyWord = (text: string) => toWords(text).every((word) => EMPTY_WORDS.has(word));

function toSingular(word: string) {
  if (word.length < 4 || word.endsWith('ss')) return word;
  if (word.endsWith('ies')) return `${word.slice(0, -3)}y`;
  return /(?:ss|x|ch|sh)es$/.test(word) ? word.slice(0, -2) : word.replace(/s$/, '');
}

/** The words by which names are compared: `toWords("Gus's Cafés & Bars")` is `['gus', 'cafe', 'bar']`. */
export function toWords(text: string) {
  const plain = normalize(text, 'NFKD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/['’]s\b|['’]/g, '');
  const words = plain.match(/[\p{L}\p{N}]+/gu) ?? [];
  const telling = words.filter((word) => !EMPTY_WORDS.has(word));
  return (telling.length > 0 ? telling : words).map(toSingular);
}

/** "Payments on the car" are car payments. */
function turnAround(name: string) {
  const [of, thing, more] = name.split(' ');
  return thing && !more ? [name, `${thing} on ${of}`, `${thing} for ${of}`] : [name];
}

/** `listNames({ pets: 'dog, feed cat' })` has "dog" and "feeding the cat" for pets, as `toWords` compares them. */
const listNames = <Id extends string>(names: Partial<Record<Id, string>>): Partial<Record<string, string[]>> =>
  mapValues(names as Record<string, string>, (list) =>
    uniq(
      list
        .split(/,\s*/)
        .flatMap(listForms)
        .flatMap((name) => turnAround(toWords(name).join(' '))),
    ),
  );

const CAR = 'car, vehicle, drive, drive car';

/**
 * What people call the default categories, which a household may have renamed: things, and what one does to them. Only what
 * means most of a category stands here, so that nobody who asks for toothpaste is told of all supplies.
 */
export const CATEGORY_NAMES = listNames<SystemCategory>({
  paychecks: 'job, salary, wages, pay check, paycheque, payday, take home, take home pay, takehome pay, net pay',
  business_income:
    'business income, side business, side income, side job, side hustle, freelance, freelancing, freelance work, client, customer',
  mortgage: 'house payment, home payment, house loan, home loan',
  home_improvement: `repair, home repair, house repair, home maintenance, home project, house project, renovation, renovate, renovate house,
    renovate home, fix house, fix up house, fix home, fix up home, repair house, fix place, fix up place, work on house, work on place, remodel, remodeling, handyman`,
  gas_and_electric: `electricity, electric, power, energy, heat, heating, gas bill, light bill, gas company, electric company, power company,
    gas and electricity, electricity and gas, heat house`,
  water: 'water company, sewer',
  internet: 'wifi, wi fi, broadband, internet provider',
  phone:
    'telephone, telephone company, cell, cellphone, cell phone, landline, mobile, mobile phone, cell plan, cell service, phone plan, phone company',
  subscriptions: 'music, tv, streaming, streaming service, subscribe, subscribed',
  groceries: 'food shopping, grocery shopping, grocery store, shop for food, shop for groceries, supermarket',
  restaurants: `waiter, night out, evening out, meal, breakfast, brunch, lunch, lunch out, dinner, dinner out, meal out, eat, eat out, eat at restaurants, go out to eat,
    go out for dinner, go out for lunch, dine out, fast food, take away, takeaway, takeout, take out food, order in, order food,
    order takeout, delivery, food delivery, drinks, on going out, spend going out`,
  coffee_shops: 'coffee, cafe, latte, drink coffee, coffee run',
  auto_payment: `car payment, ${CAR}`,
  fuel: `gas, gasoline, petrol, diesel, gas station, gas money, fill up, fill up car, fill car, tank, fill tank, fill up tank, fuel up,
    fuel car, gas up, gas up car, ${CAR}`,
  auto_maintenance: `repair, car repair, car maintenance, car service, fix car, repair car, service car, maintain car, work on car,
    get car fixed, get car repaired, car fixed, car repaired, car serviced,
    mechanic, oil change, take car to shop, take car to garage, take car in, car in shop, ${CAR}`,
  public_transit: `bus, train, subway, metro, fare, train ticket, bus ticket, ride bus, take bus, ride train, take train,
    public transport, public transportation`,
  taxi: 'uber, cab, taxi, taxi ride, cab ride, uber ride, take taxi, take uber, rideshare, ride share',
  parking: `toll, park car, parking garage, ${CAR}`,
  shopping: 'go shopping, online shopping',
  clothing: 'clothes, shoes, clothes shopping, clothing store, clothes store, new clothes, outfit',
  household_supplies: 'cleaning, cleaning supplies, cleaning products, clean house',
  electronics: 'gadget, tech, device',
  travel: `vacation, holiday, trip, road trip, getaway, weekend away, book flight, book hotel, book trip, book vacation, go on vacation, go on trip, fly, flight, airfare, airline, plane ticket, flight ticket, hotel,
    hotel room`,
  entertainment:
    'movie, movies, movie ticket, cinema, theater, concert, concert ticket, bowling, fun, have fun, fun thing',
  personal_care: `haircut, hair cut, hair, cut hair, get haircut, get hair cut, get hair done, hairdresser, barber, salon, beauty, cosmetics,
    makeup, toiletries`,
  pets: 'dog, cat, puppy, pet food, dog food, cat food, vet, cat litter, feed dog, feed cat',
  medical:
    'doctor, medicine, medication, prescription, hospital, meds, pill, doctor visit, doctor appointment, emergency room, urgent care, pharmacy, doctor bill, medical bill',
  dentist: 'dental, teeth',
  fitness: 'gym, gym membership, workout, work out, exercise',
  child_care: 'daycare, day care, childcare, preschool, babysitter, sitter, babysitting, nanny, kindergarten',
  child_activities: 'kids activities, children activities, kids sports, soccer, soccer practice, summer camp',
  education: 'school, university, tuition, college tuition, school fee',
  gifts: 'present, birthday gift, birthday present',
  charity: 'donate, donation, tithe, charity donation, good cause, give to charity',
  insurance: 'car insurance, home insurance, house insurance, insured',
  fees: 'bank fee, bank charge, late fee, atm fee, overdraft fee',
  taxes: 'income tax, estimated tax, quarterly tax, government, irs, taxman, uncle sam',
  advertising: 'ads, advertise, marketing',
  miscellaneous: 'misc, random, random thing, odds and ends',
  uncategorized:
    'unknown, unidentified, not categorized, arent categorized, have no category, need category, without category',
});

/** And their groups, each by one of its categories. */
export const GROUP_NAMES = listNames<SystemCategory>({
  restaurants: 'food, food and drink',
  gas_and_electric: 'utilities',
  fuel: 'transport, get around, commute, commute to work, drive to work, get to work, go to work',
  medical: 'health, healthcare, health care',
  mortgage: 'house, home',
  child_care: 'kids, children, little one',
  charity: 'give away',
  business_software: 'work',
});

/** These are narrower than their category: they mean the shops in it whose names have one of these words. */
const SHOPS = listNames({
  'cinema movie theater': 'cinema, movie, movies, movie ticket',
  'theater playhouse': 'theater',
  'concert hall arena': 'concert, concert ticket',
  'bowling lane': 'bowling',
  'vet veterinary animal': 'vet',
  'hotel inn motel lodge resort': 'hotel, hotel room, book hotel',
  'air airline airway': 'fly, flight, book flight, airline, airfare, plane ticket, flight ticket',
  'pharmacy drug': 'pharmacy',
  'barber barbershop': 'barber',
  salon: 'salon',
});

/** The kinds of account, each by its name in `ACCOUNT_TYPES`. */
export const TYPE_NAMES = listNames({
  credit: 'card, credit card',
  real_estate: 'house, home, property, apartment',
  depository: 'bank, bank account, available balance, available money, available cash',
  brokerage: 'investments, portfolio, in market, stock market, invested',
  cryptocurrency: 'crypto',
  st_401k: '401k',
  st_403b: '403b',
  st_529: '529',
  savings: 'savings account',
  health_savings_account: 'hsa, health savings account',
  cd: 'cds, certificate of deposit',
  // With the longer names, so that an account called Retirement doesn't stand for all of them.
  retirement: 'retirement account, retirement savings, retirement money, retirement balance',
  mortgage: 'home loan, house loan',
  auto: 'car loan, auto loan',
});

/** And the kinds of what is held in them, each by its id in `HOLDING_KINDS`. */
export const HOLDING_NAMES = listNames({
  stocks: 'stocks, shares',
  mutualFunds: 'mutual funds',
  bonds: 'bonds, fixed income',
  crypto: 'cryptocurrency, coins',
});

const GOAL_NAMES = listNames({ 'down payment': 'house, home, new house, new home', retirement: 'retire' });

/** What one saves for with a goal of this name: for a home with Our Down Payment. */
export const listGoalNames = (name: string) =>
  Object.entries(GOAL_NAMES).flatMap(([what, names = []]) =>
    ` ${toWords(name).join(' ')} `.includes(` ${what} `) ? names : [],
  );

const EVERYDAY = [CATEGORY_NAMES, GROUP_NAMES, TYPE_NAMES, HOLDING_NAMES].flatMap((names) =>
  Object.values(names).flatMap((list = []) => list),
);
export const EVERYDAY_WORDS = EVERYDAY.flatMap((name) => name.split(' '));
/** With what is no category, but must not be taken apart either. */
export const EVERYDAY_PHRASES = [
  ...EVERYDAY.filter((name) => name.includes(' ')),
  'tax refund',
  'hardware store',
  'down payment',
];

/** Whether people call something by this word, whatever it means beside others. */
export const isEverydayName = (word: string) => EVERYDAY.includes(toWords(word).join(' '));

/** The words that tell the shops which a phrase means, if it doesn't mean all of a category. */
export const findShopWords = (phrase: string) =>
  Object.entries(SHOPS).flatMap(([words, names = []]) => (names.includes(phrase) ? words.split(' ') : []));
