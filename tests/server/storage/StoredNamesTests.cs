using System.Runtime.CompilerServices;

namespace Vantrel.Server.Tests;

public class StoredNamesTests
{
    /// <summary>
    /// Stored worlds name each of their fields, such as "Club.Money". StoredNames.txt lists all names that were ever
    /// used.
    /// </summary>
    [Fact]
    public void Every_name_ever_stored_is_still_read_or_migrated()
    {
        string[] everStored = File.ReadAllLines(GetPathOfStoredNames());

        var unknownNames = Migrate(everStored).Except(StoredNames.All()).ToList();

        Assert.True(unknownNames.Count == 0, $"{string.Join('\n', unknownNames)}\n{HowToKeepNames}");
    }

    /// <summary>
    /// If this test fails, somebody has added a field, whose name must be added to StoredNames.txt too.
    /// </summary>
    [Fact]
    public void List_of_stored_names_is_complete()
    {
        string[] everStored = File.ReadAllLines(GetPathOfStoredNames());

        var newNames = StoredNames.All().Except(everStored).ToList();

        Assert.True(newNames.Count == 0, $"Add these lines to StoredNames.txt:\n{string.Join('\n', newNames)}");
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
