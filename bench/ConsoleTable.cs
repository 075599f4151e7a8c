namespace Vantrel.Bench;

/// <summary>Writes rows to the console: a name, then figures in columns.</summary>
static class ConsoleTable
{
    public static void Header(string name, params ReadOnlySpan<string> columns) => Row(name, columns);

    public static void Row(string name, params ReadOnlySpan<string> figures)
    {
        Console.Write($"  {name, -34}");
        foreach (string figure in figures)
            Console.Write($"{figure, 12}");
        Console.WriteLine();
    }
}
