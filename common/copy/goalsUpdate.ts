/** A part of the update from the earlier goals to savings goals, as its screens tell of it. */
export interface GoalsUpdateFeature {
  /** Names the illustration. */
  fileName: string;
  header: string;
  description: string[];
  /** "bullet" shows the paragraphs as a list. */
  descriptionType?: 'bullet';
}

export interface GoalsUpdateSection {
  label: string;
  features: GoalsUpdateFeature[];
}

/** The switch of all three: whether savings goals are presented as a beta. */
export function getSavingsMigrationIntroFeatures(
  isBeta: boolean,
): Record<'whatToExpect' | 'keepInMind', GoalsUpdateSection> {
  return {
    whatToExpect: {
      label: "What's new in this update",
      features: [
        {
          fileName: 'newExperience',
          header: 'A completely new Goals experience',
          descriptionType: 'bullet',
          description: [
            "View your goal's status and stay on track.",
            'Spend from a goal using any account, including a credit card.',
            'Move money in and out of a goal easier with goal allocations.',
            'View your savings, spending, and even projected goal balance with the timeline.',
          ],
        },
      ],
    },
    keepInMind: {
      label: 'Things to keep in mind before migrating',
      features: [
        {
          fileName: 'goalTransfers',
          header: 'Linking income/transfer transactions is coming soon',
          description: [
            `Currently${isBeta ? ' in the beta' : ''}, income/transfer transactions cannot be linked to goals, only expense transactions. We plan on bringing back more granular transaction-level controls soon.`,
            'If you rely heavily on linking income or transfer transactions today, please note that this capability is not yet supported.',
            "In the meantime, you can use goal allocations to move money in and out of a goal without transactions, but they don't have the same level of granularity and rules automation.",
          ],
        },
        {
          fileName: 'automations',
          header: 'Rules & automation are coming soon',
          description: [
            `Your current rules won't work at this point${isBeta ? ' in the goals beta' : ''}. We'll be adding rules and automation functionality soon!`,
          ],
        },
      ],
    },
  };
}

export const getSavingsMigrationRulesReminder = (isBeta: boolean): GoalsUpdateFeature => ({
  fileName: 'automations',
  header: 'Remember to update your rules!',
  description: [
    `Your existing goal-linking actions in rules won't automatically carry over${isBeta ? ' into the beta' : ''}. Head to Rules and re-add the goals actions — income and transfer transactions are both supported.`,
  ],
});

/** For a household that can make the update only on a computer. */
export const getGoalsMigrationContinueOnWeb = (isBeta: boolean): GoalsUpdateFeature => ({
  fileName: 'hero',
  header: isBeta ? 'Update to the Goals beta on your computer' : 'Update to the new experience on your computer',
  description: [
    `At the moment, updating to the ${isBeta ? 'beta' : 'new experience'} is only available on your computer via a web browser. Navigate to the goals page and look for the orange banner.`,
    "Once you update, the new goals experience will be available in the mobile app. We can't wait for you to try it out!",
  ],
});
