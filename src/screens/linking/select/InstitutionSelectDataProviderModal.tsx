/*
 * Shows a sheet with the ways to connect one institution: its providers in order of preference,
 * then a manual account. The sheet decides nothing itself. It closes and then calls the callback
 * that its opener passed in. A notice about the institution replaces the usual description, and
 * disabled new connections take the provider buttons away.
 */
import { Fragment } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ACCOUNTS } from '@common/copy/accounts';
import type { DataProviderLegacy, Mobile_InstitutionRowFieldsFragment } from '@common/generated/graphql';
import { Badge } from '@/components/kit/feedback/Badge';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { Markdown } from '@/components/kit/text/Markdown';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { useNavigation } from '@/navigation/useNavigation';
import { getOrderedInstitutionDataProviders } from '@/screens/institutions/dataProviders';
import { getDisplayName } from '@/screens/institutions/institutionStatus';
import { useInstitutionNotices } from '@/screens/institutions/useInstitutionNotices';
import { spacePx } from '@/theme/tokens';

/**
 * The last of these is a function that puts the institution's name into the heading.
 */
const { TITLE, DESCRIPTION, ISSUES_REPORTED_DEFAULT_TITLE } = ACCOUNTS.SELECT_DATA_PROVIDER;

interface Props {
  institution: Mobile_InstitutionRowFieldsFragment;
  onPressDataProvider: (dataProvider: DataProviderLegacy) => void;
  onPressAddManualAccount: () => void;
}

const OtherOptions = () => (
  <QelText size="xs" weight="bold" color="secondary" className="mt-xs tracking-wider uppercase">
    Other Options
  </QelText>
);

/** The providers of an institution. Whatever is chosen comes after the sheet was told to close. */
export function InstitutionSelectDataProviderModal({
  institution,
  onPressDataProvider,
  onPressAddManualAccount,
}: Props) {
  const { dismissModal } = useNavigation();
  const { bottom } = useSafeAreaInsets();
  const { isLoading, getNoticeForInstitution } = useInstitutionNotices();
  // While the notices load, the usual text stands in. It gives way to the message once there is
  // one.
  const message = isLoading ? undefined : getNoticeForInstitution(institution.id)?.publicMessage;
  const { newConnectionsDisabled } = institution;
  // Returns a press handler and does nothing until it is called. Closing comes first because the
  // action may navigate by itself: in the other order, dismissModal could close what the action
  // has just opened.
  const closeThen = (action: () => void) => () => {
    dismissModal();
    action();
  };

  // A message or disabled connections are each enough for the "Issues reported" title, but only a
  // message brings the larger heading. Of three providers, the first gets the badge and the
  // primary button, then comes "Other Options", then the other two and the manual account. With
  // new connections disabled, "Other Options" is followed by the manual account alone.
  return (
    <SlideOverModal
      title={message || newConnectionsDisabled ? 'Issues reported' : TITLE}
      headerRight={
        <QelButton variant="text" onPress={dismissModal}>
          Done
        </QelButton>
      }
    >
      <QelView className="gap-sm p-xl" style={{ paddingBottom: bottom + spacePx.xl }}>
        {!!message && (
          <QelText role="heading" size="lg" weight="medium">
            {ISSUES_REPORTED_DEFAULT_TITLE(institution.name)}
          </QelText>
        )}
        <Markdown>{message || DESCRIPTION}</Markdown>
        {newConnectionsDisabled ? (
          <OtherOptions />
        ) : (
          <>
            <Badge color="blue" style={{ alignSelf: 'flex-start' }}>
              Best Choice
            </Badge>
            {getOrderedInstitutionDataProviders(institution).map(({ dataProvider }, index) => (
              <Fragment key={dataProvider}>
                <QelButton
                  size="md"
                  variant={index === 0 ? 'primary' : 'default'}
                  onPress={closeThen(() => onPressDataProvider(dataProvider))}
                >
                  {`Connect with ${getDisplayName(dataProvider)}`}
                </QelButton>
                {index === 0 && <OtherOptions />}
              </Fragment>
            ))}
          </>
        )}
        <QelButton size="md" onPress={closeThen(onPressAddManualAccount)}>
          Add manual account
        </QelButton>
      </QelView>
    </SlideOverModal>
  );
}
