import type { StorybookConfig } from '@storybook/react-native';

const main: StorybookConfig = {
  // The qel folder lies inside components, and is a group of its own.
  stories: [
    { titlePrefix: 'qel', directory: '../src/components/qel', files: '{*,!(comingSoon)/**/*}.stories.tsx' },
    // These name their whole title themselves.
    { titlePrefix: '', directory: '../src/components/qel/comingSoon', files: '*.stories.tsx' },
    { titlePrefix: 'components', directory: '../src/components', files: '{*,!(qel)/**/*}.stories.tsx' },
    { titlePrefix: 'components/navigation', directory: '../src/navigation', files: '**/*.stories.tsx' },
    { titlePrefix: 'screens', directory: '../src/screens', files: '**/*.stories.tsx' },
  ],
  deviceAddons: ['@storybook/addon-ondevice-controls', '@storybook/addon-ondevice-actions'],
};
export default main;
