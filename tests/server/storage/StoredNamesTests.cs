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
        string file = GetPathOfStoredNames();
        string[] everStored = File.ReadAllLines(file);
        var current = StoredNames.All().ToList();

        var lost = Migrate(everStored).Except(current).ToList();
        Assert.True(lost.Count == 0, $"{string.Join('\n', lost)}\n{HowToKeepNames}");

        if (!everStored.SequenceEqual(current))
            File.WriteAllLines(file, current);
    }

    const string HowToKeepNames = """
        Stored worlds contain these names, but no entity reads them any more.
        If you have renamed a field, keep its old key with [JsonPropertyName("…")]. If you have renamed a class, keep its old name with
        [StoredAs("…")]. If you have removed a name, or changed the type of its value, add a migration to server/storage/Migrations.cs.
        """;

    /// <summary>Returns the names that are left after all migrations.</summary>
    static List<string> Migrate(string[] names)
    {
        var migrated = names.ToList();
        using var emptyWorld = new SqliteFile(":memory:");
        foreach (var migrate in Migrations.All)
            migrate(new(emptyWorld, migrated));
        return migrated;
    }

    static string GetPathOfStoredNames([CallerFilePath] string thisFile = "") =>
        Path.Combine(Path.GetDirectoryName(thisFile)!, "StoredNames.txt");
}
