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
    const BindingFlags All =
        BindingFlags.DeclaredOnly
        | BindingFlags.Public
        | BindingFlags.NonPublic
        | BindingFlags.Instance
        | BindingFlags.Static;

    static readonly Dictionary<int, OpCode> codes = typeof(OpCodes)
        .GetFields()
        .Select(field => (OpCode)field.GetValue(null)!)
        .ToDictionary(code => (int)(ushort)code.Value);

    static readonly Dictionary<string, string> folders = Declarations();

    [Fact]
    public void Features_refer_to_each_other_only_by_links_to_pages()
    {
        var wrong =
            from type in typeof(GameManager).Assembly.GetTypes()
            from used in type.GetMembers(All).OfType<MethodBase>().SelectMany(TypesUsedBy)
            let pair = (User: Outermost(type), Used: Outermost(used))
            where
                pair.Used.Assembly == type.Assembly
                && !pair.Used.IsSubclassOf(typeof(Route))
                && !MayUse(FolderOf(pair.User), FolderOf(pair.Used))
            select $"{pair.User.Name} in {FolderOf(pair.User)} uses {pair.Used.Name} in {FolderOf(pair.Used)}";
        Assert.False(wrong.Any(), string.Join('\n', wrong.Distinct()));
    }

    /// <summary>
    /// Whether code in one folder may use another folder. The classic pages may use every feature, because they show
    /// the same contents in another frame.
    /// </summary>
    static bool MayUse(string from, string to) =>
        from == to || to is "shell" or "sounds" or "" || to == "shared" && from != "shell" || from == "classic";

    /// <summary>
    /// The folder that declares a type, or empty if none is known, as for types that the compiler generates.
    /// </summary>
    static string FolderOf(Type type) => folders.GetValueOrDefault(type.Name.Split('`')[0], "");

    /// <summary>Maps the name of each type to the folder that declares it.</summary>
    static Dictionary<string, string> Declarations([CallerFilePath] string here = "")
    {
        string game = Path.GetFullPath("../../game", Path.GetDirectoryName(here)!);
        return Directory
            .EnumerateDirectories(game)
            .Where(folder => Path.GetFileName(folder) is not ("look" or "gallery"))
            .SelectMany(folder =>
                Directory
                    .EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories)
                    .SelectMany(file => Declaration().Matches(File.ReadAllText(file)))
                    .Select(type => (Name: type.Groups[1].Value, Folder: Path.GetFileName(folder)))
            )
            .Distinct()
            .ToDictionary(type => type.Name, type => type.Folder);
    }

    [GeneratedRegex(@"^(?:[a-z]+ )*(?:class|record|struct|enum|interface) (\w+)", RegexOptions.Multiline)]
    private static partial Regex Declaration();

    static Type Outermost(Type type) => type.DeclaringType is { } outer ? Outermost(outer) : type;

    /// <summary>The types whose members are used in the body of a method.</summary>
    static IEnumerable<Type> TypesUsedBy(MethodBase method)
    {
        byte[] body = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        var ofType = method.DeclaringType!.GetGenericArguments();
        var ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (int at = 0; at < body.Length; )
        {
            var code = codes[body[at] == 0xFE ? 0xFE00 | body[at + 1] : body[at]];
            at += code.Size;
            if (
                code.OperandType
                is OperandType.InlineMethod
                    or OperandType.InlineField
                    or OperandType.InlineType
                    or OperandType.InlineTok
            )
            {
                var member = method.Module.ResolveMember(BitConverter.ToInt32(body, at), ofType, ofMethod)!;
                yield return member as Type ?? member.DeclaringType!;
            }
            at += code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(body, at),
                _ => 4,
            };
        }
    }
}
