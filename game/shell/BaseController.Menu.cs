namespace Vantrel.Game;

/// <summary>Which entries of the menu a manager has, and which of them still wait for a higher level.</summary>
public abstract partial class BaseController
{
    const string WorldCup = "Vantrel\nWorld Cup";

    static readonly string[] menu =
    [
        "Gym", "Squad", "Training", "Squad Update", "Personal Coach", "My Team", "Player Stats", "Scout", "Team Records", "Stadium",
        "Elite academy", "Alliance", "F5 Arena", "League Fixtures", "VANTREL PREMIER LEAGUE", "Tournaments", WorldCup, "T20 challenge",
        "U20 CUP", "Challenger Cup",
    ];

    // the level at which an entry opens depends on the tutorial
    static readonly (string Entry, int Level)[]
        opensFromTypeQ =
        [
            ("Alliance", 9), ("Youth Scout", 4), ("Elite academy", 7), ("Squad Update", 3), ("Stadium", 5), ("Team Records", 4),
            ("Player Stats", 4), ("T20 challenge", 10), ("Tournaments", 6), ("U20 CUP", 10), ("Auction", 4), ("Gym", 3), ("Chat", 3),
            ("VANTREL PREMIER LEAGUE", 6), ("Challenger Cup", 6),
        ],
        opensFromTypeN =
        [
            ("League Fixtures", 3), ("Tournaments", 3), ("Training", 4), ("Squad Update", 4), ("My Team", 5), ("Player Stats", 5),
            ("Personal Coach", 5), ("VANTREL PREMIER LEAGUE", 6), ("Team Records", 6), ("Youth Scout", 6), ("Alliance", 6),
            ("Challenger Cup", 6), ("Stadium", 7), (WorldCup, 7), ("Elite academy", 8), ("T20 challenge", 9), ("U20 CUP", 10),
        ],
        opensBefore =
        [
            ("Youth Scout", 4), ("Squad Update", 4), ("Stadium", 4), ("Team Records", 4), ("Player Stats", 4), ("VANTREL PREMIER LEAGUE", 6),
            ("Elite academy", 5), ("Alliance", 6), ("Tournaments", 6), ("Challenger Cup", 6), ("T20 challenge", 7), ("U20 CUP", 10),
        ];

    protected IReadOnlyList<string> allowedLeftMenuOptions() => isTutorialTypeN() ? menu : [];

    /// <summary>The locked entries, in any letter case, with the manager level that opens them.</summary>
    protected IReadOnlyDictionary<string, int> lockedLeftMenuOptions()
    {
        int level = game.current_user_data?.manager_level ?? 0;
        return Opens(level).Where(entry => level < entry.Level).ToDictionary(StringComparer.OrdinalIgnoreCase);
    }

    IEnumerable<(string Entry, int Level)> Opens(int level)
    {
        if (isTutorialTypeQ()) return [.. opensFromTypeQ, ("Training", isTutorialTypeU() || isTutorialTypeV() ? 11 : 8)];
        // the first level belongs to the tutorial, which opens what it needs
        if (isTutorialTypeN()) return level < 2 ? [] : opensFromTypeN;
        return game.preferences.getInt("first_played_ladder_f5") == 1 ? opensBefore : [.. opensBefore, ("F5 Arena", 5)];
    }
}
