using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Vantrel.Game.Tests;

/// <summary>
/// Checks the dependencies between the game's folders. Code that several features need belongs in <c>shared</c>.
/// </summary>
public partial class FeatureDependencyTests
{
    const BindingFlags AllMembers =
        BindingFlags.DeclaredOnly
        | BindingFlags.Public
        | BindingFlags.NonPublic
        | BindingFlags.Instance
        | BindingFlags.Static;

    /// <summary>All instructions of compiled code, by their number.</summary>
    static readonly Dictionary<int, OpCode> opCodes = typeof(OpCodes)
        .GetFields()
        .Select(field => (OpCode)field.GetValue(null)!)
        .ToDictionary(code => (int)(ushort)code.Value);

    /// <summary>The folder that declares each type, by the name of the type.</summary>
    static readonly Dictionary<string, string> folders = FindDeclarations();

    /// <summary>
    /// Each folder of the game is a feature, which may use the folders that all features share, but no other feature.
    /// </summary>
    [Fact]
    public void Features_refer_to_each_other_only_by_links_to_pages()
    {
        var violations = new HashSet<string>();
        foreach (var (user, used) in FindUses())
        {
            bool isLinkToPage = used.IsSubclassOf(typeof(Route));
            if (!isLinkToPage && !MayUse(FolderOf(user), FolderOf(used)))
                violations.Add($"{user.Name} in {FolderOf(user)} uses {used.Name} in {FolderOf(used)}");
        }

        Assert.Empty(violations);
    }

    /// <summary>
    /// Finds the types of the game that use each other. Nested types count as part of the outermost one.
    /// </summary>
    static IEnumerable<(Type User, Type Used)> FindUses()
    {
        foreach (var type in typeof(GameManager).Assembly.GetTypes())
        {
            var methods = type.GetMembers(AllMembers).OfType<MethodBase>();
            foreach (var usedType in methods.SelectMany(FindUsedTypes).Distinct())
                if (usedType.Assembly == type.Assembly)
                    yield return (GetOutermost(type), GetOutermost(usedType));
        }
    }

    /// <summary>
    /// Whether code in one folder may use another folder. The classic pages may use every feature, because they show
    /// the same contents in another frame.
    /// </summary>
    static bool MayUse(string userFolder, string usedFolder)
    {
        if (userFolder == usedFolder || userFolder == "classic")
            return true;
        return usedFolder switch
        {
            "shell" or "sounds" or "" => true,
            "shared" => userFolder != "shell",
            _ => false,
        };
    }

    /// <summary>
    /// The folder that declares a type, or empty if none is known, as for types that the compiler generates.
    /// </summary>
    static string FolderOf(Type type)
    {
        string nameWithoutTypeParameters = GetOutermost(type).Name.Split('`')[0];
        return folders.GetValueOrDefault(nameWithoutTypeParameters, "");
    }

    static Type GetOutermost(Type type) => type.DeclaringType is { } outer ? GetOutermost(outer) : type;

    /// <summary>Reads the game's source code, and maps the name of each type to the folder that declares it.</summary>
    static Dictionary<string, string> FindDeclarations([CallerFilePath] string thisFile = "")
    {
        string gameFolder = Path.GetFullPath("../../game", Path.GetDirectoryName(thisFile)!);
        var declarations = new Dictionary<string, string>();
        foreach (string folder in Directory.EnumerateDirectories(gameFolder))
        {
            string folderName = Path.GetFileName(folder);
            // these two are projects of their own
            if (folderName is "look" or "gallery")
                continue;
            foreach (string file in Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories))
            foreach (Match declaration in Declaration.Matches(File.ReadAllText(file)))
            {
                string typeName = declaration.Groups[1].Value;
                bool isUnique = declarations.TryAdd(typeName, folderName) || declarations[typeName] == folderName;
                Assert.True(isUnique, $"{typeName} is declared in {folderName} and {declarations[typeName]}");
            }
        }
        return declarations;
    }

    [GeneratedRegex(@"^(?:[a-z]+ )*(?:class|record|struct|enum|interface) (\w+)", RegexOptions.Multiline)]
    private static partial Regex Declaration { get; }

    /// <summary>Returns the types whose members are used in the compiled body of a method.</summary>
    static IEnumerable<Type> FindUsedTypes(MethodBase method)
    {
        const byte LongCodePrefix = 0xFE;
        byte[] body = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        var typeArguments = method.DeclaringType!.GetGenericArguments();
        var methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (int position = 0; position < body.Length; )
        {
            int number = body[position] == LongCodePrefix ? LongCodePrefix << 8 | body[position + 1] : body[position];
            var code = opCodes[number];
            position += code.Size;
            if (RefersToMember(code))
            {
                int token = BitConverter.ToInt32(body, position);
                var member = method.Module.ResolveMember(token, typeArguments, methodArguments)!;
                yield return member as Type ?? member.DeclaringType!;
            }
            position += GetOperandSize(code, body, position);
        }
    }

    static bool RefersToMember(OpCode code) =>
        code.OperandType
            is OperandType.InlineMethod
                or OperandType.InlineField
                or OperandType.InlineType
                or OperandType.InlineTok;

    /// <summary>Returns the size of what follows an instruction, in bytes.</summary>
    static int GetOperandSize(OpCode code, byte[] body, int position) =>
        code.OperandType switch
        {
            OperandType.InlineNone => 0,
            OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
            OperandType.InlineVar => 2,
            OperandType.InlineI8 or OperandType.InlineR => 8,
            // the number of branches, followed by their targets
            OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(body, position),
            _ => 4,
        };
}
