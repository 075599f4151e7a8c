namespace Vantrel.Server;

/// <summary>Does what whoever runs the server types. Parts of the world bring the orders that they understand, and are found by themselves.</summary>
sealed class Operator(World world)
{
    List<Order> All => field ??= [.. world.PartsOf<IOperated>().SelectMany(part => part.Orders)];

    /// <returns>What there is to say.</returns>
    public string Do(string line)
    {
        string[] words = line.Trim().Split(' ', 2, StringSplitOptions.TrimEntries);
        return All.Find(order => order.Name == words[0])?.Do(words.Length > 1 ? words[1] : "")
            ?? string.Join(Environment.NewLine, All.Select(order => $"{order.Usage,-22} {order.Purpose}"));
    }

    /// <summary>What managers have written, in one line: a terminal would obey what isn't text.</summary>
    public static string Plain(string text) => string.Concat(text.Select(letter => char.IsControl(letter) ? ' ' : letter));
}

/// <summary>Something that whoever runs the server can have done.</summary>
/// <param name="Usage">Its name, and what follows it: "answer NUMBER TEXT".</param>
/// <param name="Do">Gets what follows the name, and says what has come of it; null: that makes no sense.</param>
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
