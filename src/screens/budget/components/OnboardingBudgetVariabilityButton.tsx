/*
 * Shows a category's or group's bucket as a link that steps to the next one on each tap. A tap
 * changes the label at once, then waits; only if no other tap has followed does it save. Each tap
 * hands its promise to the parent through onSave, which can so wait for all of them.
 */
import { delay } from 'es-toolkit';
import { useRef, useState } from 'react';
import { DashedLine } from '@/components/kit/layout/DashedLine';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { BUDGET_VARIABILITY_TO_TITLE_MAPPING, DEFAULT_BUDGET_VARIABILITY_IF_UNSET } from '@common/constants/budget';
import { BudgetVariability } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import {
  useUpdateCategoryBudgetVariability,
  useUpdateCategoryGroupBudgetVariability,
} from '../useUpdateBudgetVariability';

const SAVE_AFTER_MS = 500;

const { FIXED, FLEXIBLE, NON_MONTHLY } = BudgetVariability;
/**
 * A closed circle, so three taps lead back to the start. The Record type demands an entry for each
 * bucket, so adding one to the enum fails to compile until it has a place here.
 */
const NEXT: Record<BudgetVariability, BudgetVariability> = {
  [FIXED]: FLEXIBLE,
  [FLEXIBLE]: NON_MONTHLY,
  [NON_MONTHLY]: FIXED,
};

type Props = {
  id: string;
  title: string;
  isGroup?: boolean;
  /** The stored bucket. */
  initialBudgetVariability: Maybe<BudgetVariability>;
  /** Gets what each tap sets off, which ends in whether nothing has failed. */
  onSave: (save: Promise<boolean>) => void;
};

/** Each tap moves a category, or a whole group, to the next bucket. The last one is saved when the taps have ended. */
export function OnboardingBudgetVariabilityButton({ id, title, isGroup, initialBudgetVariability, onSave }: Props) {
  const updateCategory = useUpdateCategoryBudgetVariability();
  const updateGroup = useUpdateCategoryGroupBudgetVariability();
  const stored = initialBudgetVariability ?? DEFAULT_BUDGET_VARIABILITY_IF_UNSET;
  // Undefined means that the stored bucket is shown.
  const [chosen, setChosen] = useState<BudgetVariability>();
  const shown = chosen ?? stored;
  // A ref, because a tap must read the newest count after its wait; a state value would be the one
  // from its own render.
  const tapCount = useRef(0);

  const save = useStableCallback(async (variability: BudgetVariability) => {
    // Tapping round to the stored bucket sends no request.
    if (variability !== stored) await (isGroup ? updateGroup : updateCategory)(id, variability);
  });

  async function chooseNext() {
    // Steps from what is shown, so quick taps advance one by one before anything is stored.
    const variability = NEXT[shown];
    setChosen(variability);
    const tap = ++tapCount.current;
    await delay(SAVE_AFTER_MS);
    // A later tap has taken over. This one resolves to true, as it had nothing to save and nothing
    // failed.
    if (tap !== tapCount.current) return true;

    try {
      await save(variability);
      return true;
    } catch (failure) {
      // The failure is reported here and becomes false, so a failed save doesn't reject the
      // parent's promise.
      alertFailedWrite(failure);
      return false;
    } finally {
      // From here on the stored bucket shows, unless there were more taps.
      if (tap === tapCount.current) setChosen(undefined);
    }
  }

  const label = BUDGET_VARIABILITY_TO_TITLE_MAPPING[shown];
  return (
    <QelPressable
      useMinimumArea
      useHapticFeedback
      aria-label={`${title}: ${label}`}
      onPress={() => onSave(chooseNext())}
      className="active:opacity-60"
    >
      <QelText size="sm" color="link">
        {label}
      </QelText>
      <DashedLine borderColor="content.link" style={{ height: 2 }} />
    </QelPressable>
  );
}
