/*
 * Collects the sizes, labels and texts that the business screens share. The label maps are typed
 * by the structure enum, so a new structure fails to compile until it has a label.
 */
import { BusinessEntityStructure } from '@common/generated/graphql';

/**
 * The icon sizes also choose the style: 12 is drawn solid, 16 and 20 outlined.
 */
export const BUSINESS_ENTITY_LOGO_SIZES = {
  small: { logo: 20, icon: 12 },
  medium: { logo: 32, icon: 16 },
  default: { logo: 40, icon: 20 },
} as const;

/** In the order in which the form offers them. */
export const BUSINESS_ENTITY_STRUCTURE_LABELS: Record<BusinessEntityStructure, string> = {
  [BusinessEntityStructure.SOLE_PROPRIETORSHIP]: 'Sole proprietorship',
  [BusinessEntityStructure.LLC]: 'Limited liability company (LLC)',
  [BusinessEntityStructure.PARTNERSHIP]: 'Partnership',
  [BusinessEntityStructure.S_CORP]: 'S corporation',
  [BusinessEntityStructure.C_CORP]: 'C corporation',
  [BusinessEntityStructure.NONPROFIT]: 'Nonprofit',
  [BusinessEntityStructure.OTHER]: 'Other',
};

/**
 * The spread has to come first so that the short forms replace the long ones. Partnership,
 * Nonprofit and Other keep their full labels.
 */
export const BUSINESS_ENTITY_STRUCTURE_SHORT_LABELS: Record<BusinessEntityStructure, string> = {
  ...BUSINESS_ENTITY_STRUCTURE_LABELS,
  [BusinessEntityStructure.SOLE_PROPRIETORSHIP]: 'Sole prop',
  [BusinessEntityStructure.LLC]: 'LLC',
  [BusinessEntityStructure.S_CORP]: 'S corp',
  [BusinessEntityStructure.C_CORP]: 'C corp',
};

export const BUSINESS_ENTITY_INTRO_CONTENT = {
  title: 'Keep business and household apart',
  description: 'Give each business its own accounts and transactions, and see how it is doing next to the rest.',
  footnote: 'Made for freelancers, rentals and side projects. It does not replace an accountant.',
  getStartedLabel: 'Get started',
};

/**
 * The values are booleans, so false is a real answer. Code that checks whether the question has
 * been answered must not treat it as missing.
 */
export const BUSINESS_ENTITY_INTENT_CONTENT = {
  title: 'Do you already track a business here?',
  description: 'Your answer decides which tips you get at the end.',
  options: [
    { value: true, label: 'Yes, I do', description: 'I use tags, categories or separate accounts for it.' },
    { value: false, label: 'Not yet', description: 'I am starting fresh.' },
  ],
};

export const BUSINESS_ENTITY_ACCOUNTS_CONTENT = {
  title: 'Assign accounts',
  description: 'Choose the accounts that belong to each business. Their transactions follow them.',
  bannerMessage: 'Leave an account that you use for both with the household, and assign its transactions one by one.',
};
