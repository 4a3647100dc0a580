import './src/global.css';

// The flag is a constant at build time, so the branch not taken is left out of the bundle.
if (process.env.EXPO_PUBLIC_STORYBOOK === '1') require('./src/catalogue/main');
else require('./src/app/start');
