/*
 * Builds the AI settings from three parts: a description with the answerer's line, the household's
 * switch, and the deletion of chats. The same parts go either into one titled group or into cards
 * of their own. The wording depends on the financial agents flag and, in the description, on
 * whether a language model answers. The preferences and their update come from the caller, while
 * the answerer and the deletion are looked after here.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { RowGroup } from '@/components/forms/RowGroup';
import { DangerButton } from '@/components/kit/buttons/DangerButton';
import { SettingsToggle } from '@/components/kit/inputs/SettingsToggle';
import { Icon } from '@/components/kit/media/Icon';
import { InlineLink } from '@/components/kit/text/InlineLink';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useIsFinancialAgentsEnabled } from '@/lib/flags/useIsFinancialAgentsEnabled';
import { useQuery } from '@/lib/graphQl/useQuery';
import { openURL } from '@/lib/links/openURL';
import type { useHouseholdPreferences } from '@/screens/household/shared/useHouseholdPreferences';
import { cn } from '@/theme/classNames';
import { HELP_CENTER_AI_IN_QUORVAN } from '@common/constants/urls';
import { PREFERENCES } from '@common/copy/preferences';
import { Common_GetAssistantAnswererDocument } from '@common/generated/graphql';
import { useDeleteAllChats } from '../useDeleteAllChats';
import { AnswererLine } from './AnswererLine';

const COPY = PREFERENCES.AI_OPT_OUT_SETTINGS;

/**
 * Taken from the hook's own result, so that a change there shows up here when types are checked.
 * The caller runs the hook and can thus deal with loading and errors.
 */
type Props = Pick<ReturnType<typeof useHouseholdPreferences>, 'householdPreferences' | 'updateHouseholdPreferences'> & {
  /** Gives each part a card of its own, for a screen that holds nothing else. */
  useCards?: boolean;
};

/**
 * The flag picks the passage and the answerer its variant, which makes four wordings. Only an
 * explicit false counts as having a model: with no data the comparison is undefined with false,
 * and the wording without a model is used.
 */
function DescriptionText({ isFinancialAgentsEnabled }: { isFinancialAgentsEnabled?: boolean }) {
  const { data } = useQuery(Common_GetAssistantAnswererDocument);
  // Until it is known, the words are those that hold in either case.
  const hasModel = data?.isAssistantLocal === false;
  return (
    <QelText size="sm" color="secondary">
      {isFinancialAgentsEnabled ? (
        hasModel ? (
          COPY.SECTION_DESCRIPTION_WITH_FINANCIAL_AGENTS
        ) : (
          COPY.SECTION_DESCRIPTION_WITH_FINANCIAL_AGENTS_WITHOUT_MODEL
        )
      ) : (
        <>
          {COPY.SECTION_DESCRIPTION_BEFORE_ICON}{' '}
          {/* The class gives it a box, without which a browser breaks the line. */}
          <Icon name="sparkles" size={12} color="content.brand" className="translate-y-px" />{' '}
          {hasModel ? COPY.SECTION_DESCRIPTION_AFTER_ICON : COPY.SECTION_DESCRIPTION_AFTER_ICON_WITHOUT_MODEL}
        </>
      )}{' '}
      <InlineLink size="small" color="content.link" onPress={() => openURL(HELP_CENTER_AI_IN_QUORVAN)}>
        {PREFERENCES.AI_IN_QUORVAN.LEARN_MORE}
      </InlineLink>
    </QelText>
  );
}

/**
 * Pressing the button only brings up the question; the request goes out once Delete is chosen
 * there. The button shows as pending while the deletion runs.
 */
function DeleteChatsContent() {
  const { isDeleting, confirm } = useDeleteAllChats();
  return (
    <>
      <QelText weight="medium">{COPY.DELETE_CHATS.TITLE}</QelText>
      <QelText size="sm" color="secondary">
        {COPY.DELETE_CHATS.DESCRIPTION} {COPY.DELETE_CHATS.NOTE}
      </QelText>
      <DangerButton leftIcon="trash" pending={isDeleting} onPress={confirm} style={{ alignSelf: 'flex-start' }}>
        {COPY.DELETE_CHATS.BUTTON}
      </DangerButton>
    </>
  );
}

/**
 * There is a gap in either case; hasGap chooses the wider one.
 */
const Panel = ({ children, hasGap }: PropsWithChildren<{ hasGap?: boolean }>) => (
  <View className={cn('border-b border-divider-primary p-xl', hasGap ? 'gap-sm' : 'gap-xs')}>{children}</View>
);

/** The household's switch for all that uses AI, who answers, and the way to delete one's chats. */
export function PreferencesAISettings({ householdPreferences, updateHouseholdPreferences, useCards = false }: Props) {
  const isFinancialAgentsEnabled = useIsFinancialAgentsEnabled();
  // The flag alone decides the titles, so they don't wait for the answerer's query.
  const title = isFinancialAgentsEnabled ? COPY.SECTION_TITLE_WITH_FINANCIAL_AGENTS : COPY.SECTION_TITLE;

  // The parts are made once as elements, so that the two layouts below can't drift apart in
  // content.
  const description = (
    <Panel>
      <DescriptionText isFinancialAgentsEnabled={isFinancialAgentsEnabled} />
      <AnswererLine />
    </Panel>
  );
  // Stands outside a Panel, whose padding and gap it does without, and so repeats the dividing
  // line. Missing preferences read as off.
  const toggle = (
    <View className="border-b border-divider-primary">
      <SettingsToggle
        text={isFinancialAgentsEnabled ? COPY.TOGGLE_TITLE_WITH_FINANCIAL_AGENTS : COPY.TOGGLE_TITLE}
        subtitle={isFinancialAgentsEnabled ? COPY.TOGGLE_SUBTITLE_WITH_FINANCIAL_AGENTS : COPY.TOGGLE_SUBTITLE}
        value={householdPreferences?.aiAssistantEnabled ?? false}
        onValueChange={(aiAssistantEnabled) => {
          // The switch keeps no value here: its position comes from the preferences, not from the
          // tap. The catch tells of a failed write, which would otherwise be an unhandled
          // rejection.
          updateHouseholdPreferences({ aiAssistantEnabled }).catch(alertFailedWrite);
        }}
      />
    </View>
  );
  const deletion = (
    <Panel hasGap>
      <DeleteChatsContent />
    </Panel>
  );

  // In a page with other settings, one title covers all three parts.
  if (!useCards) {
    return (
      <RowGroup title={title}>
        {description}
        {toggle}
        {deletion}
      </RowGroup>
    );
  }
  // As cards, only the first has the title, since the switch and the deletion carry their own
  // words.
  return (
    <>
      <RowGroup title={title}>{description}</RowGroup>
      <RowGroup>{toggle}</RowGroup>
      <RowGroup>{deletion}</RowGroup>
    </>
  );
}
