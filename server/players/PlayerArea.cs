/*
 * Answers the requests of a player's page: it shows his profile, figures, matches, sales and
 * training, and carries out what his club decides about him. The constructor ties each ApiHelper
 * route to a handler, and the handlers take the player from FindPlayer where anyone may look, or
 * from FindOwnPlayer where only his club may. Rename and Move make their refusals first, then
 * charge Glintcoins, then write, so a refused request costs nothing. Records are changed through
 * the Change method of their World table. PastOf, PresentFor and TimeToRename are shared, so that
 * the page and the operations judge by the same rules.
 */
using System.Text.RegularExpressions;

namespace Vantrel.Server;

/// <summary>A player's page, and what his club does about him.</summary>
sealed partial class PlayerArea : Area
{
    /// <summary>
    /// Prices in Glintcoins. The page quotes the same constants that Rename and Move charge, so the
    /// two can't drift apart.
    /// </summary>
    const int NewName = 50, NewHome = 50;

    /// <summary>How long a new player can be given a name.</summary>
    public const int DaysForANewName = 14;

    /// <summary>Letters of all scripts, with the marks that belong to them.</summary>
    [GeneratedRegex(@"^[\p{L}\p{M} .'’-]+\z")]
    private static partial Regex NameSigns();

    /// <summary>
    /// The kinds of figures offered in Show and understood by FiguresOf. Only Season is ever
    /// compared, so any other kind gives the figures of all seasons.
    /// </summary>
    const string Career = "CAREER", Season = PlayerStatisticsOption.OfASeason;

    public PlayerArea(World world) : base(world)
    {
        On(ApiHelper.PlayerProfileUrl).Answer(Show);
        // The manager plays no part in figures or performances, and FindPlayer is used, so these
        // can be read for players of other clubs too.
        On(ApiHelper.GetPlayerStatistics).Answer((_, id, kind, season) =>
            new PlayerProfileData { Statistics = Write(FiguresOf(FindPlayer(id), kind, season)) });
        On(ApiHelper.GetPerformanceHistory).Answer((_, id, season) => ShowMatches(FindPlayer(id), season));
        On(ApiHelper.GetPlayerTransferHistoryData).Answer(ShowTransfers);
        On(ApiHelper.GetPlayerTrainingHistoryData).Answer(ShowTraining);
        On(ApiHelper.CreateRenameRequest).Answer(Rename);
        On(ApiHelper.UpdateJerseyNumber).Answer(ChangeNumber);
        On(ApiHelper.SubmitFire).Answer(Release);
        On(ApiHelper.GetTimeMachineSkillBumpData).Answer((manager, id, skill) => World.TimeMachine.Show(FindOwnPlayer(manager, id), skill));
        On(ApiHelper.BumpSkillThroughTimeMachine).Answer((manager, id, skill, level) =>
            World.TimeMachine.Travel(manager, FindOwnPlayer(manager, id), skill, level));
        On(ApiHelper.GetPlayerRegionChangeData).Answer(ShowRegions);
        On((int id, int regionId) => ApiHelper.ChangeRegion(id, regionId)).Answer(Move);
    }

    /// <summary>
    /// Besides collecting the page, this marks notices as seen and may count a view, so calling it
    /// isn't free of effects. What only the owner may see or do is left empty, zero or false for
    /// everyone else.
    /// </summary>
    PlayerProfileData Show(Manager manager, int id, bool fromAuction)
    {
        var player = FindPlayer(id);
        // Null for a player whose club isn't found. Each club! below stands behind isOwn, where
        // the club is the manager's own.
        var club = World.Clubs.Find(player.ClubId);
        var auction = World.Market.Of(player);
        // Both conditions matter: a player on sale can be opened from elsewhere, which counts no
        // view, and his auction may be over by the time a manager opens him from a list.
        if (auction != null && fromAuction)
        {
            World.Auctions.Change(auction).Views++;
            World.Popups.Skip(manager, NewsKind.AuctionsOpen, NewsKind.FirstLoss, NewsKind.FirstBonus);
            World.Notices.See(manager, PageNames.PlayerAuction, id);
        }
        World.Notices.See(manager, PageNames.Player, id);
        // isOwn is tested first, so the time machine is only asked about the manager's own
        // players, and the skill lists further down stay empty unless it is open.
        bool isOwn = player.ClubId == manager.ClubId, canTravel = isOwn && World.TimeMachine.IsOpenTo(player);
        string whyLower = isOwn ? World.MarketPrices.WhyLower(player) : "";
        var skills = canTravel ? TimeMachine.SkillsOf(player).ToList() : [];
        return new()
        {
            Player = World.CardFor(manager, player),
            Players = isOwn ? World.SquadFor(manager, club!) : [],
            Team = club == null ? new() : TeamCards.Create(club, World),
            ActiveTransfer = auction == null ? new() : AuctionCards.Write(auction, manager, World),
            ActiveAutoBid = AuctionCards.Write(auction == null ? null : World.AutoBids.Of(ClubOf(manager), auction)),
            CanUseTrialCorvyFeatureAutoBid = auction != null && AutoBids.CanTry(manager, auction),
            ShowReportCheatingButton = auction is { LeaderId: not 0 } && !isOwn && !World.SuspiciousTransfers.HasReported(manager, auction),
            PlayerStatisticsOptions =
            [
                new() { ActionItemType = Career, Label = "All seasons" },
                .. SeasonsOf(player).Select(season => new PlayerStatisticsOption { ActionItemType = Season, ActionId = season, Label = $"Season {season}" }),
            ],
            CanBeRenamed = isOwn && TimeToRename(player) > 0,
            TimeLeftForPlayerRename = isOwn ? TimeToRename(player) : 0,
            ShowRegionChangeButton = isOwn && player.Loan == null,
            CanUseTimeMachine = canTravel,
            SortedSkillToBeDisplayed = skills.ConvertAll(skill => skill.CardKey),
            SortedSkillToBeDisplayedForDropDown = skills.ConvertAll(skill => skill.FullName),
            RenameCreditsCost = NewName,
            RenameCreditsCustomaryMessage = $"A player can be renamed while he is new to your club: for another {Quantity.OfWait(TimeToRename(player))}.",
            BookmarkId = World.Bookmarks.IdOf(manager, "Player", id),
            DurationHrsOptions =
                [.. Market.Durations.Select(
                    duration => IntKeyValPair.Create(Quantity.OfTime(World.Clock.SecondsTo(World.Now + duration.Hours * WorldClock.Hour)), duration.Hours))],
            DefaultDurationHrs = $"{Market.Durations[0].Hours}",
            AgentFeeMsg24 = Fee(0), AgentFeeMsg48 = Fee(1), AgentFeeMsg72 = Fee(2),
            CountOfPlayersSold = World.Market.SoldBy(ClubOf(manager)),
            ShowPlayersSoldCount = true,
            CannotSellMsg = isOwn && auction == null ? World.Market.WhyNotSell(club!) : "",
            LowerPrice = whyLower == "" ? 0 : World.MarketPrices.Of(player), WhyLowerPrice = whyLower,
            WhoCantBuy = isOwn && auction == null ? WhoCantBuy(manager, player) : "",
            CannotFireMsg = isOwn && auction == null ? World.Market.WhyNotLose(club!) : "",
        };

        // The parameter is an index into Market.Durations, not a number of hours. The page asks
        // for 0, 1 and 2, so there must be at least three durations, in the order of the 24, 48
        // and 72 hour messages.
        string Fee(int duration)
        {
            return $"{(duration == 0 ? "The" : "More clubs see him, and the")} agent takes {Market.Durations[duration].Fee}% of the price.";
        }
    }

    /// <summary>Whoever puts a player up for a friend can't take him back.</summary>
    string WhoCantBuy(Manager seller, Cricketer player)
    {
        const int Named = 3;
        // Friends run by the computer are left out, and each other friend is judged by the club he
        // manages.
        var names = World.Friendships.Of(seller).Where(friend => !friend.IsComputer && World.Market.IsClosedTo(World.Clubs[friend.ClubId], player))
            .Select(friend => friend.Name).ToList();
        if (names.Count == 0) return "";
        // The last place goes to the sum of the rest. With 5 friends, 2 are named and 5 - 3 + 1 =
        // 3 are "other friends"; with 4 it is 2 and 2, so the plural is right even in the smallest
        // case.
        if (names.Count > Named) names = [.. names.Take(Named - 1), $"{names.Count - Named + 1} other friends"];
        return $"{Format.List(names)} {(names.Count == 1 ? "needs" : "need")} manager level {Market.LevelFor(player)} to buy him.";
    }

    /// <summary>In real seconds. Who is on loan or on sale keeps his name.</summary>
    int TimeToRename(Cricketer player) => player.JoinedAt == 0 || player.Loan != null || World.Market.Of(player) != null
        ? 0 : World.Clock.SecondsTo(player.JoinedAt + DaysForANewName * WorldClock.Day);

    /// <summary>
    /// A player without a book has no past seasons, which callers get as an empty list rather than
    /// null.
    /// </summary>
    IEnumerable<SeasonFigures> PastOf(Cricketer player) => World.PlayerBooks.Find(player.Id)?.Seasons ?? [];

    /// <summary>
    /// The present season is that of his club, so it may change when he moves to another. For a
    /// player without a club, SeasonOf is given null.
    /// </summary>
    int PresentFor(Cricketer player) => World.Statistics.SeasonOf(World.Clubs.Find(player.ClubId));

    /// <summary>The latest first.</summary>
    IEnumerable<int> SeasonsOf(Cricketer player) =>
        PastOf(player).Select(kept => kept.Season).Where(season => season > 0).Append(PresentFor(player)).Distinct().OrderDescending();

    /// <param name="season">0: his latest, whenever they were; below: the present one.</param>
    MatchPerformanceData ShowMatches(Cricketer player, int season)
    {
        // Only negative numbers are replaced. 0 goes on to the match book as it is, and is kept
        // out of the list of seasons by the filter below.
        if (season < 0) season = PresentFor(player);
        return new()
        {
            // the one that was asked for stands among them, though he may not have played in it
            SeasonId = season,
            Seasons = [.. SeasonsOf(player).Append(season).Where(one => one > 0).Distinct().OrderDescending().Select(LeagueCards.Season)],
            LeaguePerformances = World.MatchBook.Of(player, inLeagues: true, season), OtherPerformances = World.MatchBook.Of(player, inLeagues: false, season),
        };
    }

    Figures FiguresOf(Cricketer player, string kind, int season)
    {
        // The book holds the kept seasons, while the running one is counted in player.Season and
        // has to be added. If he has 5 and 6 in the book and 7 is running, asking for 6 gives the
        // book's figures alone, asking for 7 adds player.Season, and a career sums all three.
        var past = PastOf(player).Where(kept => kind != Season || kept.Season == season).Select(kept => kept.Figures);
        return Figures.Sum(kind != Season || season == PresentFor(player) ? past.Append(player.Season) : past);
    }

    /// <summary>
    /// Turns the counts into the texts of the page. Not outs are innings minus dismissals: 20
    /// innings and 15 outs give 5, and the average divides by the 15. The factors make rates per
    /// 100 balls and per over of 6: 45 runs off 30 balls are a strike rate of 150, and 24 conceded
    /// in 18 balls an economy of 8. Divisors can be 0 for a player who hasn't batted or bowled,
    /// which is left to Format.Ratio.
    /// </summary>
    static PlayerStatistics Write(Figures figures) => new()
    {
        Matches = $"{figures.Matches}", BattingInnings = $"{figures.Innings}", BowlingInnings = $"{figures.Spells}", ManOfMatch = $"{figures.Awards}",
        Catches = $"{figures.Catches}", Stumpings = $"{figures.Stumpings}", Duck = $"{figures.Ducks}", RunsScored = $"{figures.Runs}",
        NotOut = $"{figures.Innings - figures.Outs}",
        BallsFaced = $"{figures.BallsFaced}", Average = Format.Ratio(figures.Runs, figures.Outs),
        StrikeRate = Format.Ratio(100 * figures.Runs, figures.BallsFaced),
        BattingBest = $"{figures.Best}{(figures.IsBestNotOut ? "*" : "")}", Hundred = $"{figures.Hundreds}", Fifty = $"{figures.Fifties}",
        Four = $"{figures.Fours}",
        Six = $"{figures.Sixes}", Wickets = $"{figures.Wickets}", OversBowled = Format.Overs(figures.BallsBowled),
        RunsConceded = $"{figures.RunsConceded}",
        BestBowling = figures.BestWickets == 0 ? "-" : Format.Bowling(figures.BestWickets, figures.RunsOfBest),
        BowlingAvg = Format.Ratio(figures.RunsConceded, figures.Wickets),
        Economy = Format.Ratio(6 * figures.RunsConceded, figures.BallsBowled), BowlingSr = Format.Ratio(figures.BallsBowled, figures.Wickets),
        FourWickets = $"{figures.FourWickets}", FiveWickets = $"{figures.FiveWickets}", BallsBowled = $"{figures.BallsBowled}",
    };

    /// <summary>
    /// Looks up sales by the ID alone, without finding the player first. Entries without a buying
    /// club are skipped, and the rest are shown in reverse of their stored order.
    /// </summary>
    PlayerProfileData ShowTransfers(Manager manager, int id) =>
        new() { Transfers = [.. World.SalesOfPlayer[id].Where(sale => sale.ToClubId != 0).Reverse().Select(World.TransferHistory.Write)] };

    PlayerProfileData ShowTraining(Manager manager, int id)
    {
        // Training is only shown for the manager's own players, unlike the figures and transfers.
        var player = FindOwnPlayer(manager, id);
        return new()
        {
            Logs =
            [
                .. World.SquadLog.MilestonesOf(player).Select(change => new PlayerLevelLog
                {
                    PlayerId = id, SkillType = Skill.NameOf(change.Skill), SkillLevelName = Skill.LevelOf(change.Skill, change.To), ToLevel = change.To,
                    CreatedAt = Quantity.Ago(World.Clock.Unix - change.At),
                }),
            ],
        };
    }

    ResponseDataModel Rename(Manager manager, int id, string first, string last)
    {
        var player = FindOwnPlayer(manager, id);
        World.Loans.Respect(player);
        // 0 covers a missing joining date, a loan, a sale and a time that has run out. The world's
        // clock sets the limit: who joined on day 100 can be renamed until day 114.
        if (TimeToRename(player) == 0) throw new Refusal(Refusals.KeepsHisName);
        (first, last) = (first.Trim(), last.Trim());
        if (first == "" || last == "") throw new Refusal("He needs a first name and a last name.");
        // The names are joined without a space for one test of their signs. Both are known to be
        // filled by now, so neither can hide an empty one.
        if (first.Length > Longest.PlayerName || last.Length > Longest.PlayerName || !NameSigns().IsMatch(first + last))
            throw new Refusal($"Letters only, up to {Longest.PlayerName} for each name.");
        if (player.Name == $"{first} {last}") throw new Refusal("This is his name already.");
        PublicTexts.CheckName($"{first} {last}");
        // Comes after the last check that can refuse the name, and before the change, since the
        // entry in the bank should carry the old name.
        World.Bank.ChargeGlintcoins(manager, NewName, $"New name for {player.Name}");
        World.Cricketers.Change(player).Name = $"{first} {last}";
        return new() { Message = $"His name is {player.Name} now." };
    }

    ResponseDataModel ChangeNumber(Manager manager, int id, int number)
    {
        var player = FindOwnPlayer(manager, id);
        if (!World.IsMember(manager)) throw new Refusal("Only Corvalants choose the numbers.");
        World.Market.Respect(player);
        if (number is < 1 or > ClubRules.HighestNumber) throw new Refusal($"Numbers go from 1 to {ClubRules.HighestNumber}.");
        // whoever wears it takes his
        if (World.PlayersOf(World.Clubs[player.ClubId]).FirstOrDefault(other => other.JerseyNumber == number) is { } wearer)
            World.Cricketers.Change(wearer).JerseyNumber = player.JerseyNumber;
        // Has to come last, because the wearer is given the number that this player still has
        // until here. If 7 asks for 10, the wearer of 10 gets 7 first. If he asks for the number
        // he has, nothing changes.
        World.Cricketers.Change(player).JerseyNumber = number;
        return new() { Message = $"{player.Name} wears number {number}." };
    }

    ResponseDataModel Release(Manager manager, int id)
    {
        var player = FindOwnPlayer(manager, id);
        // The rules for letting a player go are left to the market; the page shows its reasons
        // beforehand through WhyNotLose.
        World.Market.Release(ClubOf(manager), player);
        return new() { Message = $"{player.Name} has left the club." };
    }

    /// <summary>
    /// A price of -1, with no countries, tells the page that he has used his only move. Regions
    /// that share an ID within a country are listed once, and Move chooses among them.
    /// </summary>
    PlayerRegionChangeData ShowRegions(Manager manager, int id) => FindOwnPlayer(manager, id).HasMoved ? new() { CreditsRequired = -1 } : new()
    {
        CreditsRequired = NewHome,
        Countries =
            [.. Places.All.Select(
                country => new Country { Id = country.Id, Name = country.Name, Regions = [.. country.Regions.DistinctBy(region => region.Id)] })],
    };

    ResponseDataModel Move(Manager manager, int id, int regionId)
    {
        var player = FindOwnPlayer(manager, id);
        World.Loans.Respect(player);
        World.Market.Respect(player);
        if (player.HasMoved) throw new Refusal("He has moved once already.");
        if (regionId == player.RegionId) throw new Refusal(Refusals.IsAtHomeThere);
        // where a country's regions share an id, he finds a home in any of them
        var regions = Places.All.SelectMany(country => country.Regions).Where(region => region.Id == regionId).ToList();
        // An ID that belongs to no region ends here, before anything is charged and before the
        // dice would have to pick from an empty list.
        if (regions.Count == 0) throw new Refusal("Please select a region!");
        World.Bank.ChargeGlintcoins(manager, NewHome, $"New home for {player.Name}");
        var region = World.Dice.Pick(regions);
        // Change is called before the other fields are set on player directly, so this counts on
        // it handing back the same object. ID, name and country all come from the one region
        // picked, which keeps them in agreement.
        World.Cricketers.Change(player).HasMoved = true;
        (player.RegionId, player.Region, player.CountryId) = (region.Id, region.Name, region.CountryId);
        return new() { Message = $"{player.Name} is at home in {region.Name} now." };
    }
}
