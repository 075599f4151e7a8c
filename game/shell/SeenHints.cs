namespace Vantrel.Game;

/// <summary>
/// Remembers which hints and explanations have been shown on this machine, so that each is shown only once. Experienced managers get none, since they
/// may just have come to a new machine. In the settings, the manager can ask for all of them again.
/// </summary>
public sealed class SeenHints
{
    const string ListKey = "told_once", RepeatKey = "hints_wanted", CurrentKey = "being_told";

    /// <summary>The manager level from which nothing is explained any more. Every feature has been unlocked for a while by then.</summary>
    const int FirstLevelWithoutHints = 12;

    readonly GameManager game;

    /// <summary>Hints that the manager has been shown on other machines, but never on this one.</summary>
    HashSet<string> seenElsewhere = [];

    public SeenHints(GameManager game)
    {
        this.game = game;
        Remove(game.Preferences.GetString(CurrentKey));
        Current = "";
    }

    /// <summary>Whether the manager has asked for all hints again. They are shown at any manager level then.</summary>
    public bool AreRepeated => game.Preferences.GetInt(RepeatKey) != 0;

    /// <summary>Whether the manager is too experienced for any more hints.</summary>
    bool IsExperienced => game.Manager.ManagerLevel >= FirstLevelWithoutHints && !AreRepeated;

    /// <summary>The hint that is being shown, or empty. If the program ends meanwhile, the hint is shown again after the next start.</summary>
    internal string Current { set => game.Preferences.SetString(CurrentKey, value); }

    public bool Has(string told) => IsExperienced || CountOf(told) != 0;

    /// <summary>Marks a hint as shown. The server remembers it for the manager's other machines.</summary>
    public void Add(string told)
    {
        if (Save(told) && game.Server.IsSignedIn) game.Server.SendAndForget(ApiHelper.MarkTutorialSeen(told));
    }

    /// <summary>Takes over the hints that the server knows about. For those ever shown on this machine, only the machine's own count matters.</summary>
    /// <param name="anywhere">The hints that the manager has been shown on any machine.</param>
    internal void AddFromServer(IEnumerable<string> anywhere) => seenElsewhere = [.. anywhere.Except(ReadFrom(game.Preferences).Keys)];

    int CountOf(string told) => !AreRepeated && seenElsewhere.Contains(told) ? 1 : game.Preferences.GetInt(told);

    bool Save(string told)
    {
        if (game.Preferences.GetInt(told) != 0) return false;
        game.Preferences.SetInt(told, 1);
        game.Preferences.SetString(ListKey, $"{game.Preferences.GetString(ListKey)}{told}\n");
        return true;
    }

    /// <summary>Returns whether a hint is still to be shown. If so, it counts as shown from now on.</summary>
    /// <param name="times">How many times the hint may be shown altogether.</param>
    public bool TryAdd(string told, int times = 1)
    {
        int before = CountOf(told);
        if (before >= times) return false;
        Add(told);
        game.Preferences.SetInt(told, before + 1);
        return true;
    }

    /// <summary>Marks a hint as not shown, for example because the manager left before it appeared.</summary>
    internal void Remove(string told) => game.Preferences.DeleteKey(told);

    /// <summary>
    /// Whether the assistant should explain something. Like <see cref="TryAdd"/>, but a hint without a name is always new, and experienced managers
    /// get no others.
    /// </summary>
    internal bool TryAddLesson(string told) => told == "" || !IsExperienced && TryAdd(told);

    /// <summary>The hints that have been shown according to the given preferences, with the number of times.</summary>
    public static Dictionary<string, int> ReadFrom(IPreferences preferences) =>
        preferences.GetString(ListKey).Split('\n', StringSplitOptions.RemoveEmptyEntries).Distinct()
            .ToDictionary(told => told, told => preferences.GetInt(told));

    /// <summary>Takes over the hints from another game whose club the manager has brought here.</summary>
    public void Add(IReadOnlyDictionary<string, int> elsewhere)
    {
        foreach (var (told, times) in elsewhere)
        {
            Save(told);
            game.Preferences.SetInt(told, times);
        }
    }

    /// <summary>Makes all hints new again.</summary>
    public void RepeatAll()
    {
        foreach (string told in ReadFrom(game.Preferences).Keys) game.Preferences.DeleteKey(told);
        game.Preferences.DeleteKey(ListKey);
        game.Preferences.SetInt(RepeatKey, 1);
    }
}
