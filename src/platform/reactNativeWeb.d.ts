/** React Native itself has it no more, but the browser's lists still wait for it. */
declare module 'react-native-web/dist/exports/InteractionManager' {
  const InteractionManager: {
    /** How long tasks may run in one go. Without it, they wait until the browser is idle. */
    setDeadline: (ms: number) => void;
  };
  export default InteractionManager;
}

declare module 'react-native-web/dist/exports/StyleSheet/preprocess' {
  /** Writes out what CSS has in one text, such as transforms. */
  const preprocess: (style: object) => object;
  export default preprocess;
}

declare module 'react-native-web/dist/exports/StyleSheet/compiler/createReactDOMStyle' {
  /** Gives the rest its units and CSS names. */
  const createReactDOMStyle: (style: object) => object;
  export default createReactDOMStyle;
}
