namespace Vantrel.Server;

/// <summary>
/// Runs the commands that the server's operator types. They come from all classes that implement
/// <see cref="ICommandSource"/>, which are found by reflection.
/// </summary>
sealed class Operator(World world)
{
    List<OperatorCommand> Commands =>
        field ??= [.. world.ComponentsOf<ICommandSource>().SelectMany(source => source.Commands)];

    /// <returns>The text to print: the result, or a list of all commands if the line isn't understood.</returns>
    public string Execute(string line)
    {
        string[] words = line.Trim().Split(' ', 2, StringSplitOptions.TrimEntries);
        string name = words[0];
        string arguments = words.Length > 1 ? words[1] : "";
        var command = Commands.Find(command => command.Name == name);
        return command?.Execute(arguments) ?? ListCommands();
    }

    string ListCommands() =>
        string.Join(Environment.NewLine, Commands.Select(command => $"{command.Usage, -22} {command.Purpose}"));

    /// <summary>
    /// Replaces control characters with blanks, so that a manager's text stays on one line and can't send control
    /// sequences to the terminal.
    /// </summary>
    public static string ToSingleLine(string text) =>
        string.Concat(text.Select(letter => char.IsControl(letter) ? ' ' : letter));
}

/// <summary>A command for the server's operator.</summary>
/// <param name="Usage">The command's name and arguments, such as "answer NUMBER TEXT".</param>
/// <param name="Execute">Gets the text after the name. Returns the message to print, or null if the text makes no
/// sense.</param>
sealed record OperatorCommand(string Usage, string Purpose, Func<string, string?> Execute)
{
    public string Name => Usage.Split(' ')[0];
}

interface ICommandSource
{
    IEnumerable<OperatorCommand> Commands { get; }
}

sealed partial class World
{
    public Operator Operator => field ??= Component<Operator>();
}
