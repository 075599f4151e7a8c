using System.Runtime.CompilerServices;

namespace Vantrel.Server.Tests;

public class StoredNamesTests
{
    /// <summary>
    /// StoredNames.txt lists all names under which anything has ever been stored. The test adds new names to the file automatically: commit the file
    /// together with the new fields.
    /// </summary>
    [Fact]
    public void Every_name_ever_stored_is_still_read_or_migrated()
    {
        string file = Path.Combine(Path.GetDirectoryName(Here())!, "StoredNames.txt");
        var known = File.ReadAllLines(file);
        var remaining = known.ToList();
        using var world = new SqliteFile(":memory:");
        foreach (var migrate in Migrations.All) migrate(new(world, remaining));
        var current = StoredNames.All().ToList();
        var lost = remaining.Except(current).ToList();
        Assert.True(lost.Count == 0, $"""
            Worlds hold what no entity reads any more:
                {string.Join("\n    ", lost)}
            Is it only called otherwise now? Then give the field its old key with [JsonPropertyName("…")], or the class its old name with
            [StoredAs("…")]. Has it gone, or is it another sort of value? Then server/storage/Migrations.cs says what to do.
            """);
        if (!known.SequenceEqual(current)) File.WriteAllLines(file, current);

        static string Here([CallerFilePath] string path = "") => path;
    }
}
