/*
 * Draws one institution as a pressable row with its logo, name and a second line, plus an optional
 * button beside it for other ways to connect. The second line holds either a status or the web
 * address, never both, so trouble takes the place of the address. The two pressables are siblings,
 * which keeps a press on the button from also being a press on the row.
 */
import type { Mobile_InstitutionRowFieldsFragment } from '@common/generated/graphql';
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { InstitutionLogo } from '@/screens/institutions/InstitutionLogo';
import { InstitutionStatus } from '@/screens/institutions/institutionStatus';
import { InstitutionStatusIndicator } from '@/screens/institutions/InstitutionStatusIndicator';
import type { ColorName } from '@/theme/colors';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';

/**
 * Used for the picture and the placeholder alike, so names line up whichever is drawn.
 */
const LOGO_SIZE = 36;

interface Props {
  institution: Mobile_InstitutionRowFieldsFragment;
  backgroundColor?: ColorName;
  /** The way to this institution is being opened. */
  loading?: boolean;
  disabled?: boolean;
  onPress: () => void;
  onPressMoreButton?: () => void;
}

function getStatus({ newConnectionsDisabled, status }: Props['institution']) {
  // This comes first, so an institution that reports Healthy but takes no new connections still
  // shows that it is closed to them. Healthy and a missing status both give undefined, which
  // leaves room for the address.
  if (newConnectionsDisabled) return InstitutionStatus.NewConnectionsDisabled;
  return status && status !== InstitutionStatus.Healthy ? status : undefined;
}

function Logo({ institution: { logo, largeLogo } }: Pick<Props, 'institution'>) {
  // The institution's own logo wins. Otherwise the large logo's address is wrapped as a network
  // picture, and with neither the landmark icon is drawn.
  const picture = logo || (largeLogo?.url ? ({ kind: 'network', uri: largeLogo.url } as const) : undefined);
  if (picture) return <InstitutionLogo logo={picture} size={LOGO_SIZE} />;
  return (
    <View
      className="items-center justify-center rounded-full bg-background-tertiary"
      style={{ width: LOGO_SIZE, height: LOGO_SIZE }}
    >
      <Icon name="landmark" size={18} color="content.secondary" />
    </View>
  );
}

/** An institution that can be linked. */
export function InstitutionRow({
  institution,
  backgroundColor = 'background.primary',
  loading,
  disabled,
  onPress,
  onPressMoreButton,
}: Props) {
  const status = getStatus(institution);
  return (
    <View
      className="min-h-16 flex-row items-center border-b border-divider-primary"
      style={{ backgroundColor: useCSSColorVariable(backgroundColor) }}
    >
      <QelPressable
        onPress={onPress}
        disabled={disabled || loading}
        aria-busy={loading}
        className="min-h-16 flex-1 flex-row items-center gap-sm px-default py-xs active:bg-background-primary-hover web:hover:bg-background-primary-hover"
      >
        <Logo institution={institution} />
        <View className="flex-1">
          <QelText weight="medium" numberOfLines={1}>
            {institution.name}
          </QelText>
          {status && <InstitutionStatusIndicator status={status} />}
          {!status && !!institution.url && (
            <QelText size="sm" color="secondary" numberOfLines={1}>
              {institution.url.replace(/^https?:\/\/(www\.)?|\/$/g, '')}
            </QelText>
          )}
        </View>
        {loading && <QelSpinner size="sm" />}
      </QelPressable>
      {onPressMoreButton && (
        <QelPressable
          aria-label={`Other ways to connect ${institution.name}`}
          onPress={onPressMoreButton}
          className="min-h-16 w-13 items-center justify-center active:bg-background-primary-hover web:hover:bg-background-primary-hover"
        >
          <Icon name="more-horizontal" size={20} color="content.secondary" />
        </QelPressable>
      )}
    </View>
  );
}
