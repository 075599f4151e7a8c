namespace Vantrel.Game;

/// <summary>
/// Remembers which hints and explanations have been shown on this machine, so that each is shown only once. Experienced
/// managers aren't shown any, not even on a new machine. In the settings, managers can ask for all hints again.
/// </summary>
public sealed class SeenHints
{
    const string ListKey = "told_once";
    const string RepeatKey = "hints_wanted";
    const string CurrentKey = "being_told";

    /// <summary>
    /// The first manager level at which no hints are shown. By then, every feature has been unlocked for a while.
    /// </summary>
    const int FirstLevelWithoutHints = 12;

    readonly GameManager game;

    /// <summary>Hints that the manager has been shown on other machines, but never on this one.</summary>
    HashSet<string> seenElsewhere = [];

    public SeenHints(GameManager game)
    {
        this.game = game;
        string interruptedHint = game.Preferences.GetString(CurrentKey);
        Remove(interruptedHint);
        Current = "";
    }

    /// <summary>
    /// Whether the manager has asked for all hints again. If so, hints are shown at any manager level.
    /// </summary>
    public bool AreRepeated => game.Preferences.GetInt(RepeatKey) != 0;

    /// <summary>Whether the manager is too experienced for any more hints.</summary>
    bool IsExperienced => game.Manager.ManagerLevel >= FirstLevelWithoutHints && !AreRepeated;

    /// <summary>
    /// The hint that is being shown, or empty. If the program ends before the hint is closed, the hint is shown again
    /// after the next start.
    /// </summary>
    internal string Current
    {
        set => game.Preferences.SetString(CurrentKey, value);
    }

    public bool Has(string hint) => IsExperienced || CountOf(hint) != 0;

    /// <summary>Marks a hint as shown. The server remembers it for the manager's other machines.</summary>
    public void Add(string hint)
    {
        bool isNew = TrySave(hint);
        if (isNew && game.Server.IsSignedIn)
            game.Server.SendAndForget(ApiHelper.MarkTutorialSeen(hint));
    }

    /// <summary>
    /// Stores the hints that, according to the server, the manager has been shown on any machine. Leaves out those that
    /// this machine has counted itself, because its own count is more precise.
    /// </summary>
    /// <param name="anywhere">The hints that the manager has been shown on any machine.</param>
    internal void AddFromServer(IEnumerable<string> anywhere) =>
        seenElsewhere = [.. anywhere.Except(ReadFrom(game.Preferences).Keys)];

    /// <summary>Returns how often a hint has been shown. If that was on other machines, it counts as once.</summary>
    int CountOf(string hint)
    {
        if (seenElsewhere.Contains(hint) && !AreRepeated)
            return 1;
        return game.Preferences.GetInt(hint);
    }

    /// <summary>Stores on this machine that a hint has been shown. Returns false if it is stored already.</summary>
    bool TrySave(string hint)
    {
        if (game.Preferences.GetInt(hint) != 0)
            return false;
        game.Preferences.SetInt(hint, 1);
        game.Preferences.SetString(ListKey, $"{game.Preferences.GetString(ListKey)}{hint}\n");
        return true;
    }

    /// <summary>Returns whether a hint should be shown. If so, also marks it as shown.</summary>
    /// <param name="times">How many times the hint may be shown in total.</param>
    public bool TryAdd(string hint, int times = 1)
    {
        int before = CountOf(hint);
        if (before >= times)
            return false;
        Add(hint);
        game.Preferences.SetInt(hint, before + 1);
        return true;
    }

    /// <summary>Marks a hint as not shown, for example because the manager left before it appeared.</summary>
    internal void Remove(string hint) => game.Preferences.DeleteKey(hint);

    /// <summary>
    /// Returns whether the assistant should explain something. If so, also marks it as explained. Lessons without a
    /// name are always given, even to experienced managers.
    /// </summary>
    internal bool TryAddLesson(string hint)
    {
        if (hint == "")
            return true;
        return !IsExperienced && TryAdd(hint);
    }

    /// <summary>
    /// Returns the hints that have been shown according to the given preferences, with the number of times for each.
    /// </summary>
    public static Dictionary<string, int> ReadFrom(IPreferences preferences) =>
        preferences
            .GetString(ListKey)
            .Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Distinct()
            .ToDictionary(hint => hint, hint => preferences.GetInt(hint));

    /// <summary>Adds the hints that the manager had been shown before they moved their club to this server.</summary>
    public void Add(IReadOnlyDictionary<string, int> elsewhere)
    {
        foreach (var (hint, times) in elsewhere)
        {
            TrySave(hint);
            game.Preferences.SetInt(hint, times);
        }
    }

    /// <summary>Forgets which hints have been shown, so that all of them appear again.</summary>
    public void RepeatAll()
    {
        foreach (string hint in ReadFrom(game.Preferences).Keys)
            game.Preferences.DeleteKey(hint);
        game.Preferences.DeleteKey(ListKey);
        game.Preferences.SetInt(RepeatKey, 1);
    }
}
