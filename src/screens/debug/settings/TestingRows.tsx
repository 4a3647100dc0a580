/*
 * Offers switches and a picker that change employee state in the Redux store. Each switch is a
 * pair of a selector and an action creator handed to one small component, which reads the value
 * and dispatches the new one. No local copy is kept, so the rows follow the store even when
 * something else changes it.
 */
import type { ActionCreatorWithPayload } from '@reduxjs/toolkit';
import { InputRow } from '@/components/forms/InputRow';
import type { RowProps } from '@/components/forms/inputRow/types';
import { RowGroup } from '@/components/forms/RowGroup';
import { Markdown } from '@/components/kit/text/Markdown';
import { QelText } from '@/components/qel/QelText';
import {
  getForceEmptyState,
  getForceRefreshEnabledStatus,
  getIsDemoMode,
  getPlanOnboardingUserIsNew,
  getShowGoalsTour,
  getShowQelOutlines,
  getSkipOnboardingLoggedInRedirect,
  getViewAsRegularUser,
} from '@/state/employee/selectors';
import {
  forceEmptyState,
  forceRefreshEnabledStatus,
  setDemoMode,
  setPlanOnboardingUserStatus,
  setShowGoalsTour,
  setShowQelOutlines,
  setSkipOnboardingLoggedInRedirect,
  setViewAsRegularUser,
} from '@/state/employee/slice';
import { useDispatch, useSelector } from '@/state/hooks';
import type { RootState } from '@/state/types';
import { EMPLOYEE_MENU } from '@common/copy/employeeMenu';

const { DESCRIPTION, NOT_AFFECTED_TITLE, NOT_AFFECTED_ITEMS } =
  EMPLOYEE_MENU.FEATURE_FLAGS.VIEW_AS_NON_EMPLOYEE_TOOLTIP;

/**
 * One object serves twice: its title names the row, and the whole of it is the tooltip. The empty
 * strings in the joined list make blank lines, which Markdown needs to keep the description, the
 * heading and the bullets apart. Items A and B end up as "- A" and "- B" on lines of their own.
 */
const REGULAR_USER = {
  title: 'View as regular user',
  children: (
    <Markdown>
      {[DESCRIPTION, '', NOT_AFFECTED_TITLE, '', ...NOT_AFFECTED_ITEMS.map((item) => `- ${item}`)].join('\n')}
    </Markdown>
  ),
};

/**
 * Three states, not two: undefined leaves the household's real state in force, while false forces
 * the existing user. Testing this value for truthiness would mix those up.
 */
const BUDGET_SET_UPS = [
  { value: undefined, label: 'As the household is' },
  { value: true, label: 'As a new user' },
  { value: false, label: 'As an existing user' },
];

/**
 * The selector must give a plain boolean and the action must take one as its payload; this is what
 * lets a single component serve all the switches.
 */
type Props = Pick<RowProps, 'title' | 'tooltip'> & {
  select: (state: RootState) => boolean;
  set: ActionCreatorWithPayload<boolean>;
};

/**
 * The title and tooltip pass through to the row. The selector runs in here, so a change in one
 * value needs to render only its own switch.
 */
function StateSwitch({ select, set, ...row }: Props) {
  const dispatch = useDispatch();
  return <InputRow.Switch {...row} showDivider value={useSelector(select)} onChange={(isOn) => dispatch(set(isOn))} />;
}

/** What shows the app in another way to those who test it, until the next start or log-out. */
export function TestingRows() {
  const dispatch = useDispatch();
  // May be undefined, which matches the first picker option.
  const isNew = useSelector(getPlanOnboardingUserIsNew);
  return (
    <>
      <RowGroup title="Testing">
        <StateSwitch title="Empty state" select={getForceEmptyState} set={forceEmptyState} />
        <StateSwitch
          title={REGULAR_USER.title}
          tooltip={REGULAR_USER}
          select={getViewAsRegularUser}
          set={setViewAsRegularUser}
        />
        <StateSwitch title="Design system outlines" select={getShowQelOutlines} set={setShowQelOutlines} />
        <InputRow.Picker
          title="Budget set-up"
          alwaysShowChevron
          options={BUDGET_SET_UPS}
          value={isNew}
          onChange={(value: boolean | undefined) => dispatch(setPlanOnboardingUserStatus(value))}
        />
      </RowGroup>
      <RowGroup title="Nothing in the app reads these yet">
        <StateSwitch title="Demo mode" select={getIsDemoMode} set={setDemoMode} />
        <StateSwitch title="Goals tour" select={getShowGoalsTour} set={setShowGoalsTour} />
        <StateSwitch title="Force refresh" select={getForceRefreshEnabledStatus} set={forceRefreshEnabledStatus} />
        <StateSwitch
          title="Skip onboarding redirect"
          select={getSkipOnboardingLoggedInRedirect}
          set={setSkipOnboardingLoggedInRedirect}
        />
      </RowGroup>
      <QelText size="sm" color="secondary" className="px-xl">
        All of this goes back when the app restarts or you sign out.
      </QelText>
    </>
  );
}
