/*
 * Draws one ProviderSignInButton per available provider and passes its own props, apart from
 * dividerStyle, on to each of them.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Divider } from '@/components/kit/layout/Divider';
import { ProviderSignInButton, type ProviderSignInButtonProps } from './ProviderSignInButton';
import { useAvailableProviders } from './useAvailableProviders';

type Props = Omit<ProviderSignInButtonProps, 'provider'> & { dividerStyle?: StyleProp<ViewStyle> };

/** The providers' buttons above an "or"; nothing at all where none is available. */
export function AuthProviderButtons({ dividerStyle, ...buttonProps }: Props) {
  const providers = useAvailableProviders();
  // Covers both the undefined list during the lookup and an empty one, so the divider doesn't
  // appear without buttons above it.
  if (!providers?.length) return null;

  return (
    <View>
      <View className="gap-sm">
        {providers.map((provider) => (
          <ProviderSignInButton key={provider} provider={provider} {...buttonProps} />
        ))}
      </View>
      <Divider style={dividerStyle} />
    </View>
  );
}
