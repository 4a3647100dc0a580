const GROUPS = ['array', 'function', 'math', 'object', 'predicate', 'promise', 'string', 'util', 'error'];

const groupOf = new Map(
  GROUPS.flatMap((group) => Object.keys(require(`es-toolkit/${group}`)).map((name) => [name, group])),
);

/** A Babel plugin for release builds. Metro would ship all of es-toolkit; this imports each function from its own file. */
module.exports = ({ types }) => ({
  name: 'import-toolkit-functions',
  visitor: {
    ImportDeclaration(path) {
      const { source, specifiers, importKind } = path.node;
      if (source.value !== 'es-toolkit' || importKind === 'type') return;

      const functions = specifiers.filter((specifier) => specifier.importKind !== 'type');
      path.replaceWithMultiple(
        functions.map((specifier) => {
          const { name } = specifier.imported;
          if (!groupOf.has(name)) throw path.buildCodeFrameError(`No group of es-toolkit has "${name}".`);
          return types.importDeclaration([specifier], types.stringLiteral(`es-toolkit/${groupOf.get(name)}/${name}`));
        }),
      );
    },
  },
});
