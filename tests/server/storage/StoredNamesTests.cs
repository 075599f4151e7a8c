using System.Runtime.CompilerServices;

namespace Vantrel.Server.Tests;

public class StoredNamesTests
{
    /// <summary>
    /// StoredNames.txt lists all names under which anything has ever been stored. The test adds new names to the file
    /// automatically: commit the file together with the new fields.
    /// </summary>
    [Fact]
    public void Every_name_ever_stored_is_still_read_or_migrated()
    {
        string file = Path.Combine(Path.GetDirectoryName(GetPathOfThisFile())!, "StoredNames.txt");
        var everStored = File.ReadAllLines(file);
        var migrated = everStored.ToList();
        using var emptyWorld = new SqliteFile(":memory:");
        foreach (var migrate in Migrations.All)
            migrate(new(emptyWorld, migrated));

        var current = StoredNames.All().ToList();
        var lost = migrated.Except(current).ToList();
        Assert.True(
            lost.Count == 0,
            $"""
            Stored worlds contain names that no entity reads any more:
                {string.Join("\n    ", lost)}
            If you have renamed a field, keep its old key with [JsonPropertyName("…")]. If you have renamed a class, keep its old name with
            [StoredAs("…")]. If you have removed a name, or changed the type of its value, add a migration to server/storage/Migrations.cs.
            """
        );

        if (!everStored.SequenceEqual(current))
            File.WriteAllLines(file, current);

        static string GetPathOfThisFile([CallerFilePath] string path = "") => path;
    }
}
