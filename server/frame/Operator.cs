namespace Vantrel.Server;

/// <summary>
/// Runs the commands that the server's operator types. They come from all parts of the world that are <see cref="IOperated"/>, which are found by
/// reflection.
/// </summary>
sealed class Operator(World world)
{
    List<Order> All => field ??= [.. world.PartsOf<IOperated>().SelectMany(part => part.Orders)];

    /// <returns>The text to print: the result, or a list of all commands if the line isn't understood.</returns>
    public string Do(string line)
    {
        string[] words = line.Trim().Split(' ', 2, StringSplitOptions.TrimEntries);
        return All.Find(order => order.Name == words[0])?.Do(words.Length > 1 ? words[1] : "")
            ?? string.Join(Environment.NewLine, All.Select(order => $"{order.Usage,-22} {order.Purpose}"));
    }

    /// <summary>
    /// Replaces control characters by blanks, so that a text written by a manager stays in one line and can't send control sequences to the terminal.
    /// </summary>
    public static string Plain(string text) => string.Concat(text.Select(letter => char.IsControl(letter) ? ' ' : letter));
}

/// <summary>A command for the server's operator.</summary>
/// <param name="Usage">The command's name and arguments, such as "answer NUMBER TEXT".</param>
/// <param name="Do">Gets the text after the name. Returns the message to print, or null if the text makes no sense.</param>
sealed record Order(string Usage, string Purpose, Func<string, string?> Do)
{
    public string Name => Usage.Split(' ')[0];
}

interface IOperated
{
    IEnumerable<Order> Orders { get; }
}

sealed partial class World
{
    public Operator Operator => field ??= Part<Operator>();
}
