using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>Counts what managers do on any page, for goals, achievements and daily limits.</summary>
sealed class Actions(World world)
{
    public const string FiveOverMatch = "f5";
    public const string FiveOverWin = "f5_win";
    public const string LadderWin = "ladder_win";
    public const string PoolWin = "pool_win";
    public const string Run = "run";
    public const string Four = "four";
    public const string Six = "six";
    public const string Wicket = "wicket";
    public const string Fifty = "fifty";
    public const string GymSession = "gym";
    public const string Training = "training";
    public const string SetLineup = "setlineup";
    public const string LeagueWin = "league_win";
    public const string Ticket = "ticket";
    public const string Bid = "bid";
    public const string AuctionWon = "auction";
    public const string ChallengeWin = "challenge_win";

    /// <summary>Actions that managers can only do a limited number of times a day.</summary>
    public const string FreeKit = "free_kit";
    public const string LoginBonus = "login_bonus";
    public const string PowerUpKit = "power_up_kit";
    public const string CardOfTheDay = "card_of_the_day";
    public const string SponsorsClip = "sponsors_clip";
    public const string ClipForRest = "clip_for_rest";
    public const string GiftedGlintcoin = "gifted_glintcoin";
    public const string Bet = "bet";
    public const string PressStory = "press_story";
    public const string CupWords = "cup_words";

    /// <summary>
    /// The actions of building a long partnership, and of playing a ball while a left-hander and a right-hander bat
    /// together. Their values are those of <see cref="MatchViewPage.GoalType"/>.
    /// </summary>
    public const string Partnership = "consistency";
    public const string MixedPair = "the_disruptor";

    /// <summary>Counts the actions of a side in a match.</summary>
    public static (string Action, int Times)[] CountIn(MatchInnings own, MatchInnings other) =>
        [
            (Run, own.TotalRuns),
            (Wicket, other.TotalWickets),
            (Four, own.BattingScoreCard.Sum(record => record.Fours)),
            (Six, own.BattingScoreCard.Sum(record => record.Sixes)),
            (Fifty, own.BattingScoreCard.Count(record => record.RunsScored >= 50)),
        ];

    public DayBook Today(Manager manager)
    {
        int today = world.Clock.Today;
        if (manager.Today.Day == today)
            return manager.Today;
        return manager.DayBefore.Day == today ? manager.DayBefore : new() { Day = today };
    }

    public void Record(Manager manager, string action, int times = 1)
    {
        if (manager.IsComputer || times <= 0)
            return;
        var today = EditToday(manager);
        today.ActionCounts[action] = today.CountOf(action) + times;
        world.Preparations.OnAction(manager, action);
        world.Goals.OnAction(manager, action, times);
        world.GoalEvents.OnAction(manager, action, times);
        world.Achievements.OnAction(manager, action, times);
    }

    /// <summary>Returns the manager's book for today. The caller can change it.</summary>
    public DayBook EditToday(Manager manager)
    {
        var today = Today(world.Managers.Edit(manager));
        if (today != manager.Today)
        {
            manager.DayBefore = manager.Today;
            manager.Today = today;
        }
        return today;
    }
}

/// <summary>What a manager has done on one day of the real calendar.</summary>
sealed class DayBook : IManagerData
{
    public int Day;

    /// <summary>
    /// How often the manager has done each action on this day. The keys are the constants of
    /// <see cref="Server.Actions"/>.
    /// </summary>
    [JsonPropertyName("Deeds")]
    public Dictionary<string, int> ActionCounts = [];

    /// <summary>The types of the daily goals whose points have been collected.</summary>
    public List<string> Collected = [];

    /// <summary>
    /// Copied from the manager's <see cref="LoginBook"/> at the first login of the day. 0 until then.
    /// </summary>
    public int DaysInARow,
        Streak;

    public int CountOf(string action) => ActionCounts.GetValueOrDefault(action);

    public IManagerData Import(ImportContext context)
    {
        if (Day < context.Today)
            return new DayBook();
        return new DayBook
        {
            Day = context.Today,
            Collected = ImportContext.LimitNames(Collected),
            ActionCounts = ImportContext.LimitCounts(ActionCounts),
        };
    }
}

sealed partial class Manager
{
    /// <summary>
    /// The last two days on which the manager played. The earlier one is needed if the clock was ahead on the later
    /// one: once the clock has been corrected, today may be the earlier day.
    /// </summary>
    public DayBook Today = new();
    public DayBook DayBefore = new();
}

sealed partial class World
{
    public Actions Actions => field ??= Component<Actions>();
}
