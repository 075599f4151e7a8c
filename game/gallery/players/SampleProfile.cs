/*
 * Opens pages about a player with canned server answers, so they can be shown in different
 * situations. The public methods for players choose a route and whether the player is the
 * manager's own, CreateAnswers turns that choice into the list of answers, and a GamePage is made
 * from the route, the answers, the hints already seen and the buttons to press. The page for a
 * manager without a membership builds its GamePage itself, because the common path always sets
 * Manager.
 */
namespace Vantrel.Game;

/// <summary>Sample data for the pages about a player.</summary>
static class SampleProfile
{
    /// <summary>The manager from whose point of view the pages are shown, with a membership.</summary>
    public static CurrentUserData Manager
    {
        // The membership is set again at each read, on whatever SampleGame.Manager returns, so
        // callers needn't prepare it.
        get
        {
            var manager = SampleGame.Manager;
            manager.IsCorvalant = true;
            manager.MembershipDaysLeft = 143;
            return manager;
        }
    }

    /// <summary>
    /// Each page opened here gets these keys as its SeenHints. One is taken from ToEliteAcademy and
    /// follows that type, while the literal keys have to be kept in step by hand.
    /// </summary>
    static readonly string[] seenHints =
    [
        "after_tutorial_stars_intro_popups_shown",
        "first_time_bid_at_auction",
        "first_time_auction_row_button",
        "after_bid_tutorial_shown",
        ToEliteAcademy.IntroSeenKey,
        "elite_academy_popup_seen",
    ];

    /// <param name="presses">The buttons to press on the player's page as soon as they are visible, by name or
    /// text.</param>
    public static GamePage OpenPage(Player player, params string[] presses) =>
        OpenPage(new ToPlayer(player.Id), player, own: true, presses);

    /// <summary>
    /// With own false, the player gets the team id -1, and the profile has the rival team, an empty
    /// squad, and no renaming, region change or time machine.
    /// </summary>
    public static GamePage OpenOtherPage(Player player, params string[] presses) =>
        OpenPage(new ToPlayer(player.Id), player, own: false, presses);

    /// <summary>The player's page as a manager without a membership sees it.</summary>
    public static GamePage OpenNonMemberPage(Player player) =>
        new(new ToPlayer(player.Id), [.. CreateAnswers(player, own: true)])
        {
            SeenHints = seenHints,
            Presses = ["Contract"],
        };

    public static GamePage OpenFiguresPage(Player player) =>
        OpenPage(new ToPlayerFigures(player.Id), player, own: true);

    static GamePage OpenPage(Route route, Player player, bool own, params string[] presses) =>
        OpenPage(route, [.. CreateAnswers(player, own)], presses);

    /// <summary>
    /// The other overload ends here too. Called directly, it uses just the answers it is given: no
    /// player's team is changed and no standard answers are added.
    /// </summary>
    public static GamePage OpenPage(Route route, CannedAnswer[] answers, params string[] presses) =>
        new(route, answers)
        {
            Manager = Manager,
            SeenHints = seenHints,
            Presses = presses,
        };

    static IEnumerable<CannedAnswer> CreateAnswers(Player player, bool own)
    {
        // The team is set before the profile is created, so the player and the profile agree on
        // who owns him. It is overwritten at each call, so the latest call decides.
        player.TeamId = own ? SampleGame.Manager.TeamId : -1;
        // the sample page of the academy shows the same player as its student
        bool isLearning = player == SampleMarket.LongNamePlayer;
        // Most entries pair a request with a fixed response. The time machine's levels use the
        // request's path and a function instead, because the offer depends on the skill named in
        // the request. The academy answers have a trait in training only for LongNamePlayer; other
        // players get the learnt traits.
        return
        [
            (ApiHelper.GetPlayerProfile(0, false), CreateProfile(player, own)),
            .. Career,
            (ApiHelper.GetMarketPrices(0), SampleMarket.CreateResearch(player)),
            .. SampleAcademy.CreateAnswers(isLearning ? SampleAcademy.TraitInTraining : SampleAcademy.LearntTraits),
            (ApiHelper.GetSortedPlayerList(0, ""), new PlayerListPage { Players = [.. SampleSquad.Players] }),
            new(ApiHelper.GetTimeMachineLevels(0, "").Path, request =>
                CreateTimeMachineOffer(player, request.GetParameter("skill"))
            ),
            (ApiHelper.UseTimeMachine(0, "", 0), new TimeMachineResult()),
            (
                ApiHelper.GetPlayerRegionChangeData(0),
                new PlayerRegionChangeData { GlintcoinsRequired = 50, Countries = [.. Countries.Create()] }
            ),
        ];
    }

    /// <summary>
    /// The flag own decides the team, the squad and what the manager may do with the player.
    /// LowerPrice is 60% of the recommended price, rounded down: 1,001 gives 6,006 / 10 = 600. The
    /// 6L makes the multiplication a long one, so a high price can't overflow an int. The time
    /// machine's keys and names are parallel lists, so an entry must be added to both at the same
    /// position.
    /// </summary>
    static PlayerProfileData CreateProfile(Player player, bool own) =>
        new()
        {
            Player = player,
            Team = own ? SampleMarket.OwnTeam : SampleMarket.RivalTeam,
            Squad = own ? [.. SampleSquad.Players] : [],
            BookmarkId = -1,
            CanBeRenamed = own,
            TimeLeftForPlayerRename = player == SampleMarket.LongNamePlayer ? 83_000 : 0,
            GlintcoinsToRename = 50,
            RenameNote = "You can only rename a player while he's new to your club.",
            CanChangeRegion = own,
            AuctionHoursOptions =
            [
                IntKeyValuePair.Create("15 minutes", 24),
                IntKeyValuePair.Create("30 minutes", 48),
                IntKeyValuePair.Create("45 minutes", 72),
            ],
            AgentFeeFor24Hours = "The agent takes 2% of the price.",
            AgentFeeFor48Hours = "More clubs see him, but the agent takes 4% of the price.",
            AgentFeeFor72Hours = "More clubs see him, but the agent takes 6% of the price.",
            ShowSoldPlayerCount = true,
            SoldPlayerCount = 7,
            LowerPrice = player.RecommendedPrice * 6L / 10,
            WhyLowerPrice =
                "He still has to prove himself, so clubs will only pay full price after 14 more league matches.",
            WhoCantBuy = "Ann Lee and Bob Ray need manager level 13 to buy him.",
            FiguresOptions = [new() { Label = "Season 14" }, new() { Label = "Season 13" }],
            CanUseTimeMachine = own,
            TimeMachineSkillKeys = ["bowling_main", "bowling_variation", "fielding", "wicket_keeper", "batting_spin"],
            TimeMachineSkillNames =
            [
                "Bowling Main",
                "Bowling Variation",
                "Fielding",
                "Wicket-Keeping",
                "Batting vs Spin",
            ],
        };

    /// <summary>The responses about a player's statistics, transfers, training and past matches.</summary>
    public static IEnumerable<CannedAnswer> Career =>
        [
            (ApiHelper.GetPlayerStatistics(0, "", 0), new PlayerProfileData { Figures = SampleRecords.Figures }),
            (
                ApiHelper.GetPlayerTransferHistoryData(0),
                new PlayerProfileData { Transfers = [.. SampleMarket.Transfers] }
            ),
            (
                ApiHelper.GetPlayerTrainingHistoryData(0),
                new PlayerProfileData { LevelLogs = [.. SampleMarket.Trainings] }
            ),
            (
                ApiHelper.GetPerformanceHistory(0, 0),
                new MatchPerformanceData { LeaguePerformances = [.. SampleRecords.Played] }
            ),
        ];

    static TimeMachineLevelsData CreateTimeMachineOffer(Player player, string skill)
    {
        // This player shows the refusal: he gets a reason and no levels, whichever skill is asked
        // for.
        if (player == SampleMarket.LongNamePlayer)
            return new()
            {
                WhyNoLevels = "Another level would cost him more years than he has left. Try somebody younger!",
            };
        // The skill is the key sent with the request, and its level name is turned into a number
        // so that steps can be added to it.
        int current = SkillScale.LevelNumberOf(player.GetSkillLevelName(skill));
        // Offers up to seven levels above the current one, but none beyond SkillScale.Max. Three
        // levels below the maximum there are three offers, and at the maximum the range is empty.
        // The price grows faster than the steps: one step costs 5 * 1 * 2 = 10, two cost 30 and
        // seven cost 280. The age grows evenly, by 55 a step.
        return new()
        {
            Levels =
            [
                .. Enumerable
                    .Range(1, Math.Min(7, SkillScale.Max - current))
                    .Select(step => new TimeMachineLevel
                    {
                        Level = current + step,
                        LevelName = Player.GetLevelName(current + step),
                        ResultingAge = player.Age + 55 * step,
                        GlintcoinsRequired = 5 * step * (step + 1),
                    }),
            ],
        };
    }
}
