/*
 * Answers a manager's requests for a sorted squad and for the weekly renewal of his players' form.
 * The constructor ties each operation to a handler: Show looks up the club, picks an entry of
 * sorts and builds the page, while TellRefresh and the reset rely on World.FormRefreshes for the
 * weekly limit. The area keeps no state of its own besides the fixed sorts table.
 */
namespace Vantrel.Server;

/// <summary>Squads as managers look at them.</summary>
sealed class SquadArea : Area
{
    /// <summary>
    /// Show sorts from high to low, so age is negated to put the youngest first: -19 comes before
    /// -30. The first entry doubles as the fallback for unknown values.
    /// </summary>
    static readonly (string Name, string Value, Func<Player, float> By)[] sorts =
    [
        ("Skill Index", "skill_index", player => player.SkillIndex),
        ("Batting stars", "batting_stars", player => player.BattingStars),
        ("Bowling stars", "bowling_stars", player => player.BowlingStars),
        ("Keeping stars", "wicket_keeping_stars", player => player.WicketKeepingStars),
        ("Form", "form", player => player.GetFormValue()),
        ("Fitness", "fitness", player => player.GetFitnessValue()),
        ("Experience", "experience", player => player.GetExperienceValue()),
        ("Youngest", "age", player => -player.Age),
        ("Salary", "salary", player => player.Salary),
    ];

    public SquadArea(World world) : base(world)
    {
        On<int, string>(ApiHelper.GetPlayerListAfterSorting, Show);
        On<int>(ApiHelper.GetResetFormPopupData, (manager, _) => TellRefresh(manager));
        On<int>(ApiHelper.ResetPlayersForm, (manager, _) => World.FormRefreshes.Use(manager));
    }

    /// <param name="id">0: his own club.</param>
    PlayerListPage Show(Manager manager, int id, string skill)
    {
        var club = World.Clubs.Find(id == 0 ? manager.ClubId : id) ?? throw new Refusal("There is no such club.");
        // FindIndex gives -1 for an unknown value, which Max turns into 0, the skill index.
        int chosen = Math.Max(0, Array.FindIndex(sorts, sort => sort.Value == skill));
        List<Player> players = [.. World.SquadOf(club).OrderByDescending(sorts[chosen].By).ThenByDescending(player => player.SkillIndex)];
        // MaxBy finds nobody in an empty squad, so both IDs become 0.
        return new()
        {
            Players = players,
            SortOptionsNames = [.. sorts.Select(sort => sort.Name)],
            SortOptionsValues = [.. sorts.Select(sort => sort.Value)],
            Order = sorts[chosen].Value,
            BestPlayerId = players.MaxBy(player => player.SkillIndex)?.Id ?? 0,
            WicketkeeperId = players.MaxBy(player => player.WicketKeepingStars)?.Id ?? 0,
        };
    }

    PlayersFormRefreshData TellRefresh(Manager manager)
    {
        var refreshes = World.FormRefreshes;
        // A member who has used up the refresh sees neither the offer nor the button.
        bool isMember = manager.MemberUntil > World.Clock.Unix, isLeft = refreshes.IsLeft(manager);
        return new()
        {
            ShowBuyCorvalant = !isMember,
            ShowResetButton = isMember && isLeft,
            DisplayString = "Every player of your squad gets a new form. It can be better than the one he has, or worse.",
            RefreshLimitString = isLeft ? "You have 1 refresh this week." : "You have used this week's refresh.",
            WeekStartTimestamp = refreshes.WeekStart,
            WeekEndTimestamp = refreshes.WeekEnd,
        };
    }
}
