// A lint rule that refuses methods and properties that the oldest browsers of .browserslistrc lack.
import compat from '@mdn/browser-compat-data' with { type: 'json' };
import browserslist from 'browserslist';

/** Browser names: those of browserslist, then those of the compatibility data. */
const names = { chrome: 'chrome', firefox: 'firefox', safari: 'safari', ios_saf: 'safari_ios' };

const oldest = {};
for (const each of browserslist()) {
  const [browser, version] = each.split(' ');
  const name = names[browser];
  if (name) oldest[name] = Math.min(oldest[name] ?? Infinity, parseFloat(version));
}

/**
 * The browsers whose oldest version in .browserslistrc lacks this member of a type. Browsers that never got the member
 * don't count: desktop browsers have no touch events, for example.
 */
function lacking(type, member) {
  const known = [compat.api[type], compat.javascript.builtins[type]];
  const entry = known.map((members) => members?.[member] ?? members?.[`${member}_static`]).find(Boolean);
  const support = entry?.__compat?.support ?? {};
  return Object.entries(oldest).flatMap(([browser, version]) => {
    const first = [support[browser]].flat().findLast((each) => each && !each.flags && !each.prefix);
    const added = first?.version_added;
    return typeof added === 'string' && parseFloat(added.replace('≤', '')) > version ? [`${browser} ${added}`] : [];
  });
}

/** The names of a type and its base types. */
function* namesOf(type) {
  for (const each of type.isUnion() ? type.types : [type]) {
    // The type of a built-in class such as `URL` is anonymous, but its `prototype` has the name.
    const instance = each.symbol?.name === '__type' && each.getProperty('prototype')?.valueDeclaration?.type;
    if (instance) yield instance.getText();
    else if (each.symbol) yield each.symbol.name.replace(/Constructor$|(?<=^Iterator)Object$/, '');
    for (const base of (each.target ?? each).getBaseTypes?.() ?? []) yield* namesOf(base);
  }
}

export const browserSupport = {
  rules: {
    members: {
      meta: {
        type: 'problem',
        schema: [],
        messages: { lacking: '{{name}} is too new for .browserslistrc: {{browsers}}.' },
      },
      create(context) {
        const { getTypeAtLocation, program } = context.sourceCode.parserServices;
        const checker = program.getTypeChecker();
        return {
          MemberExpression({ object, property, computed, optional, parent }) {
            // Code with `?.` may use the member, because it checks whether the member exists.
            if (computed || optional || parent.optional) return;
            const type = checker.getApparentType(getTypeAtLocation(object));
            for (const name of new Set(namesOf(type))) {
              const browsers = lacking(name, property.name);
              if (!browsers.length) continue;
              context.report({
                node: property,
                messageId: 'lacking',
                data: { name: `${name}.${property.name}`, browsers: browsers.join(', ') },
              });
              return;
            }
          },
        };
      },
    },
  },
};
