/*
 * Supplies the texts and drawings for the update from the earlier goals to savings goals. Two
 * shapes carry most of them: a plain text, and a feature that adds a drawing, so one component can
 * show any value of a shape. Some texts are constants, others come from functions that build a new
 * object at each call, and only the one for updating on a computer depends on an argument, whether
 * the update is a beta.
 */
import type { GoalDrawing } from '@common/rules/goalDrawings';

/** What the screens of the update from the earlier goals to savings goals tell. */
export interface GoalsUpdateText {
  /**
   * Plain text, shown without markup of its own.
   */
  header: string;
  /**
   * One string for each paragraph, or for each list item when descriptionType is "bullet".
   */
  description: string[];
  /** "bullet" shows the paragraphs as a list. */
  descriptionType?: 'bullet';
}

export interface GoalsUpdateFeature extends GoalsUpdateText {
  /**
   * A name outside GoalDrawing does not compile, so a text cannot ask for a drawing that the type
   * does not list.
   */
  fileName: GoalDrawing;
}

/** For a household that can make the update only on a computer. */
export const getGoalsMigrationContinueOnWeb = (isBeta: boolean): GoalsUpdateFeature => ({
  fileName: 'onComputer',
  header: isBeta ? 'Update to the Goals beta on your computer' : 'Update to the new experience on your computer',
  description: [
    `At the moment, updating to the ${isBeta ? 'beta' : 'new experience'} is only available on your computer via a web browser. Navigate to the goals page and look for the orange banner.`,
    "Once you update, the new goals experience will be available in the mobile app. We can't wait for you to try it out!",
  ],
});

/**
 * For the update that is no longer optional. title and titleAccent are two halves of one sentence,
 * "Goals have been completely reimagined", split so that the second half can be styled.
 */
export const REQUIRED_MIGRATION = {
  gateCard: {
    title: 'Goals have been',
    titleAccent: 'completely reimagined',
    subtitle: 'Update to see how each goal is doing, spend from it, and pay down your debts with a plan.',
  },
  whatsNew: {
    title: 'Update your goals',
    subtitle: 'It takes a few minutes. Your money stays where it is, and each goal keeps what it has.',
  },
};

/** Told before the update: all else that hangs on the earlier goals goes along. */
export const NOT_CARRIED_OVER: GoalsUpdateText = {
  header: 'What isn’t carried over',
  description: [
    'Goals that pay down a debt make way for the new Pay down tab.',
    'Completed and archived goals are kept, but no longer shown.',
    'Rules stop linking to any of these.',
    'Rules no longer link purchases to your other goals. Link those yourself.',
  ],
  descriptionType: 'bullet',
};

export const GOALS_BETA_SECTION: GoalsUpdateText = {
  header: 'Try it early',
  description: ['The new goals are still a beta. Some things may change, and we’d love to hear what you think.'],
};

/**
 * The order of the array is the order of the pitch: planning a goal first, then spending from it.
 */
export const SAVINGS_GOALS_FEATURES: GoalsUpdateFeature[] = [
  {
    fileName: 'onTrack',
    header: 'Know whether you’re on track',
    description: ['Set a target and a date, and see what you need to put aside each month.'],
  },
  {
    fileName: 'spending',
    header: 'Spend from a goal',
    description: ['Pay with any account, and say which goal it was for.'],
  },
];

/**
 * Kept apart from the savings features so that debts can be presented on their own.
 */
export const DEBT_PAYDOWN_FEATURES: GoalsUpdateFeature[] = [
  {
    fileName: 'debtFree',
    header: 'See when you’ll be debt-free',
    description: ['Compare ways to pay, and put the one you choose into your budget.'],
  },
];

/**
 * Exported by itself and also used as the second paragraph of GOALS_BETA_MIGRATION, so an edit
 * changes both places.
 */
export const GOALS_BETA_MIGRATION_LINKING_DISCLAIMER =
  'Linked transactions stay linked, but you can’t link others for now.';

/**
 * Has an acknowledgement on top of header and description, because the update applies to the whole
 * household and cannot be reversed.
 */
export const GOALS_BETA_MIGRATION = {
  header: 'Update to the beta',
  description: [
    'Your whole household gets the new goals, and can’t go back to the earlier ones.',
    GOALS_BETA_MIGRATION_LINKING_DISCLAIMER,
    'Each goal keeps its name, picture, target and money.',
  ],
  acknowledgement: "I understand that this can't be undone",
};

export const getSavingsMigrationSaveUpIntro = (): GoalsUpdateFeature => ({
  fileName: 'savingsGoals',
  header: 'Let’s look at your savings goals',
  description: ['Each of your goals is now a savings goal, with the same money in the same accounts.'],
});

export const getSavingsMigrationPayDownIntro = (): GoalsUpdateFeature => ({
  fileName: 'debts',
  header: 'Now for your debts',
  description: ['Tell us what you owe and at which rate.', 'We’ll work out when you will be debt-free.'],
});

/**
 * The update is not done yet at this point: the text still asks the member to complete it.
 */
export const getSavingsMigrationFinish = (): GoalsUpdateFeature => ({
  fileName: 'allSet',
  header: 'You’re all set',
  description: ['Complete the upgrade to see your new goals.'],
});
