namespace Vantrel.Game;

/// <summary>
/// What is told or shown only once on this machine. Whoever has long known the game has nothing explained to him: he may come to a new one. The manager can
/// have all of it once more.
/// </summary>
public sealed class Told
{
    const string List = "told_once", Wanted = "hints_wanted", Speaking = "being_told";

    /// <summary>All has been open to him for a while then.</summary>
    const int LevelOfKnowing = 12;

    readonly GameManager game;

    /// <summary>What he has been told on other machines, and never on this one.</summary>
    HashSet<string> elsewhere = [];

    public Told(GameManager game)
    {
        this.game = game;
        TakeBack(game.Preferences.GetString(Speaking));
        Now = "";
    }

    /// <summary>He has asked for all of it once more, however long he has been a manager.</summary>
    public bool IsWanted => game.Preferences.GetInt(Wanted) != 0;

    /// <summary>Nothing is explained to him any more.</summary>
    bool KnowsAll => game.Manager.ManagerLevel >= LevelOfKnowing && !IsWanted;

    /// <summary>What is being told. If the program ends meanwhile, it is told again.</summary>
    internal string Now { set => game.Preferences.SetString(Speaking, value); }

    public bool Has(string told) => KnowsAll || TimesOf(told) != 0;

    /// <summary>The server keeps it for his other machines.</summary>
    public void Add(string told)
    {
        if (Keep(told) && game.Server.SignedIn) game.Server.Tell(ApiHelper.MarkUnityMiniTutorialSeen(told));
    }

    /// <summary>What has ever been told on this machine counts as it is kept here.</summary>
    /// <param name="anywhere">All that the server has heard of.</param>
    internal void Learn(IEnumerable<string> anywhere) => elsewhere = [.. anywhere.Except(In(game.Preferences).Keys)];

    int TimesOf(string told) => !IsWanted && elsewhere.Contains(told) ? 1 : game.Preferences.GetInt(told);

    bool Keep(string told)
    {
        if (game.Preferences.GetInt(told) != 0) return false;
        game.Preferences.SetInt(told, 1);
        game.Preferences.SetString(List, $"{game.Preferences.GetString(List)}{told}\n");
        return true;
    }

    /// <summary>Whether it is told for the first time. It counts as told from now on.</summary>
    /// <param name="times">What is told more than once counts that often.</param>
    public bool IsFirst(string told, int times = 1)
    {
        int before = TimesOf(told);
        if (before >= times) return false;
        Add(told);
        game.Preferences.SetInt(told, before + 1);
        return true;
    }

    /// <summary>It couldn't be told after all.</summary>
    internal void TakeBack(string told) => game.Preferences.DeleteKey(told);

    /// <summary>Whether the assistant should explain it: as <see cref="IsFirst"/>, but what has no name is always new.</summary>
    internal bool IsNew(string told) => told == "" || !KnowsAll && IsFirst(told);

    /// <summary>All that has been told to whoever has these preferences, and how often.</summary>
    public static Dictionary<string, int> In(IPreferences preferences) =>
        preferences.GetString(List).Split('\n', StringSplitOptions.RemoveEmptyEntries).Distinct().ToDictionary(told => told, told => preferences.GetInt(told));

    /// <summary>He has been told elsewhere.</summary>
    public void Add(IReadOnlyDictionary<string, int> elsewhere)
    {
        foreach (var (told, times) in elsewhere)
        {
            Keep(told);
            game.Preferences.SetInt(told, times);
        }
    }

    /// <summary>All is new again.</summary>
    public void Forget()
    {
        foreach (string told in In(game.Preferences).Keys) game.Preferences.DeleteKey(told);
        game.Preferences.DeleteKey(List);
        game.Preferences.SetInt(Wanted, 1);
    }
}
