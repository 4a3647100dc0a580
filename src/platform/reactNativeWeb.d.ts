/** React Native itself has it no more, but the browser's lists still wait for it. */
declare module 'react-native-web/dist/exports/InteractionManager' {
  const InteractionManager: {
    /** How long tasks may run in one go. Without it, they wait until the browser is idle. */
    setDeadline: (ms: number) => void;
  };
  export default InteractionManager;
}
