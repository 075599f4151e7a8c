namespace Vantrel.Server;

/// <summary>Creates the cards and knockout brackets that show tournaments to a manager.</summary>
sealed class TournamentCards(World world)
{
    // the client's types of normal and special tournaments
    const string UsualType = "knockouts";
    const string SpecialType = "special_knockouts";

    // the client's numbers for the stage before the draw and for the quarter-finals
    const int StageBeforeDraw = 1;
    const int FirstStage = 2;

    /// <summary>The ID and the type of the Challenger Cup when it appears among the tournaments.</summary>
    public const int ChallengerCupId = -1;
    public const string ChallengerCupType = "CORPORATE";

    Tournaments Kind => world.MatchKinds.Find<Tournaments>();

    /// <summary>
    /// Describes a tournament in the list: its prizes, its fee, and whether the manager can enter it.
    /// </summary>
    public TournamentCard CreateCard(Cup cup, Manager manager)
    {
        var tier = Tournaments.TierOf(cup);
        string title = Kind.TitleOf(cup);
        bool isSpecial = Tournaments.IsSpecial(cup);
        string type = isSpecial ? SpecialType : UsualType;
        var card = new TournamentCard
        {
            TournamentId = cup.Id,
            // the client reads the type and the title from different fields on different pages
            Type = isSpecial ? type.ToUpperInvariant() : type,
            TournamentType = type,
            IsSpecialTournament = isSpecial,
            TournamentTitle = title,
            InfoTitle = title,
            DivisionsText = tier.DivisionsText,
            Stars = tier.Stars,
            EntryFee = Kind.FeeOf(cup),
            SlotsLeftText = $"{SlotsLeftIn(cup)}",
            TimeLeft = cup.IsOpen ? world.Clock.SecondsTo(cup.DrawnAt) : 0,
        };
        AddPrizes(card, cup);
        AddEntry(card, cup, manager);
        return card;
    }

    static void AddPrizes(TournamentCard card, Cup cup)
    {
        switch (Tournaments.PrizeOf(cup))
        {
            case TournamentPrize.Money:
                AddMoney(card, Tournaments.TierOf(cup));
                break;
            case TournamentPrize.CoachCards:
                AddCoachCards(card, Tournaments.TierIndexOf(cup));
                break;
            case TournamentPrize.JerseyPoints:
                AddJerseyPoints(card);
                break;
        }
    }

    static void AddMoney(TournamentCard card, TournamentTier tier)
    {
        card.InfoDescription = $"It's for clubs from Division {Format.Roman(tier.HighestDivision)} down.";
        card.WinnerReward = RewardFor(place: 1);
        card.RunnerUpReward = RewardFor(place: 2);
        card.ThirdAndFourthReward = RewardFor(place: 3);
        card.FifthToEighthReward = RewardFor(place: 5);

        CurrencyReward RewardFor(int place) => new() { Money = TournamentPrizes.Money(tier, place) };
    }

    static void AddCoachCards(TournamentCard card, int tier)
    {
        card.InfoDescription = "You can win cards for your personal coach.";
        card.Rewards = CreateRewards(RewardFor);

        TournamentReward RewardFor(int place)
        {
            var cards = TournamentPrizes.CoachCards(tier, place);
            string unit = cards.Count == 1 ? "coach" : "coaches";
            return new()
            {
                CoachCards = new()
                {
                    Level = cards.Level,
                    Count = cards.Count,
                    CardName = $"{CoachCards.NameOf(cards.Level)} {unit}",
                },
            };
        }
    }

    /// <summary>
    /// Adds the prizes of the Jersey Cup. The winner has a chance of more points than the certain ones.
    /// </summary>
    static void AddJerseyPoints(TournamentCard card)
    {
        card.InfoDescription = "You can win points for your youth scout's jerseys.";
        card.Rewards = CreateRewards(place =>
            new() { JerseyPoints = CreatePoints(TournamentPrizes.SureRarity, TournamentPrizes.JerseyPoints(place)) }
        );
        card.PrizeType = "jersey_points";
        var surePoints = CreatePoints(TournamentPrizes.SureRarity, TournamentPrizes.SurePoints);
        var luckyPoints = CreatePoints(TournamentPrizes.LuckyRarity, TournamentPrizes.LuckyPoints);
        card.WinnerKit = new()
        {
            SureRewards = new() { JerseyPoints = surePoints },
            LuckyRewards = new() { JerseyPoints = luckyPoints },
        };

        static JerseyPointsRewardData CreatePoints(int rarity, int points) =>
            new()
            {
                Rarity = rarity,
                Points = points,
                RarityName = ScoutBook.NameOf(rarity).ToUpperInvariant(),
            };
    }

    static RewardsByPlace CreateRewards(Func<int, TournamentReward> rewardFor) =>
        new()
        {
            HasRewards = 1,
            Winner = rewardFor(1),
            RunnerUp = rewardFor(2),
            ThirdAndFourth = rewardFor(3),
            FifthToEighth = rewardFor(5),
        };

    /// <summary>Adds whether the manager's club is in a tournament, or could enter it.</summary>
    void AddEntry(TournamentCard card, Cup cup, Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        card.IsUserAlreadyRegistered = world.CupRounds.EntryOf(cup, club) != null;
        card.IsOpenToUser = Kind.IsFor(cup, club);
        card.Note = DescribeChances(cup, club);
        if (card.IsUserAlreadyRegistered || !cup.IsOpen)
            return;
        string whyNotEnter = Kind.WhyNotEnter(club, cup);
        card.WhyNoEntry = whyNotEnter;
        // games lock tournaments that aren't for this club, and then show the description of the lock instead
        card.LockDescription = card.IsOpenToUser ? "" : whyNotEnter;
        card.CanRegister = whyNotEnter == "";
        if (card.CanRegister)
            AddOffer(card, cup, manager);
    }

    /// <summary>
    /// Adds who has invited the manager to a tournament, and which other tournament they would leave by entering it.
    /// </summary>
    void AddOffer(TournamentCard card, Cup cup, Manager manager)
    {
        string change = "";
        if (world.TournamentInvitations.UpcomingTournamentOf(manager) is { } earlier)
        {
            card.TournamentToLeave = Kind.TitleOf(earlier);
            card.RefundedFee = world.CupRounds.EntryOf(earlier, world.Clubs[manager.ClubId])!.Fee;
            change = $"We'd leave the {card.TournamentToLeave} for it";
            card.Note = $"{change}, and get {Quantity.Of(card.RefundedFee, "Glintcoin")} back";
        }
        string invitation = DescribeInvitations(cup, manager);
        if (invitation != "")
            card.CustomMessage = Format.Facts(invitation, change);
    }

    /// <summary>
    /// Says that a club can't win the full prize any more, or else how far it got in the latest cup of this kind.
    /// </summary>
    string DescribeChances(Cup cup, Club club)
    {
        long moneyLeft = Kind.MoneyLeftToWin(club);
        if (!Tournaments.IsSpecial(cup) && moneyLeft < Tournaments.TierOf(cup).Prize)
            return $"We can still win {Format.Money(moneyLeft)} this season";
        string? lastResult = world.CupRounds.DescribeLastResult(club, Tournaments.Kind, cup.Level);
        return lastResult == null ? "Lose once, and you're out" : $"Last time: {lastResult}";
    }

    /// <summary>
    /// Names somebody who has invited the manager to a cup, or else friends who have entered it. Empty if there are
    /// none.
    /// </summary>
    string DescribeInvitations(Cup cup, Manager manager)
    {
        var hosts = world.TournamentInvitations.HostsOf(manager, cup);
        if (hosts.Count > 0)
            return $"{hosts[^1].Name} has invited you";
        var friends = world.TournamentInvitations.FriendsIn(cup, manager);
        if (friends.Count == 0)
            return "";
        string names = Format.List(friends.ConvertAll(friend => friend.Name));
        return friends.Count == 1 ? $"{names} is in it" : $"{names} are in it";
    }

    /// <summary>
    /// The card that shows the Challenger Cup in the list of tournaments, although the cup has a page of its own.
    /// </summary>
    public TournamentCard CreateChallengerCupCard(Club club)
    {
        var kind = world.MatchKinds.Find<ChallengerCup>();
        var card = new TournamentCard
        {
            TournamentId = ChallengerCupId,
            Type = ChallengerCupType,
            Note = kind.Title,
            PrizeText = $"{Format.Money(kind.PrizeOfTheCup(club))} for the winner",
        };
        var next = world
            .MatchesOf(club.Id)
            .Where(match => match.Kind == kind.Name && match.Status != MatchStatus.Ended)
            .MinBy(match => match.StartsAt);
        if (next == null)
        {
            card.CustomMessage = "Draw in";
            card.TimeLeft = world.Clock.SecondsTo(world.CupRounds.NextCupOf(kind).DrawnAt);
        }
        else
        {
            card.CustomMessage = next.Status == MatchStatus.Live ? "Live now" : "We play in";
            card.TimeLeft = world.Clock.SecondsTo(next.StartsAt);
        }
        return card;
    }

    /// <summary>The knockout bracket of a tournament, and the stage that the manager has reached.</summary>
    public CupTree CreateTree(Cup cup, Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        var entry = world.CupRounds.EntryOf(cup, club);
        var tree = new CupTree
        {
            TournamentName = Kind.TitleOf(cup),
            TournamentDescription = DescribeCup(cup, entry),
            Stars = Tournaments.TierOf(cup).Stars,
            IsSpecialTournament = Tournaments.IsSpecial(cup),
            TournamentCard = CreateCard(cup, manager),
            QuarterFinalsTime = TimeOf(0),
            SemiFinalsTime = TimeOf(1),
            FinalsTime = TimeOf(2),
        };
        if (entry != null)
        {
            tree.ChatBoxId = cup.ChatBox;
            tree.UnreadMessages = world.ChatNews.CountUnread(manager, cup.ChatBox);
        }
        if (cup.IsOpen)
        {
            tree.TournamentStageNumber = StageBeforeDraw;
            tree.UserStageNumber = entry == null ? 0 : StageBeforeDraw;
            tree.SecondsUntilDraw = world.Clock.SecondsTo(cup.DrawnAt);
        }
        else
            AddRounds(tree, cup, entry);
        if (NextMatchOf(cup, club) is { } next)
        {
            tree.NextMatch = next;
            tree.SecondsUntilNextMatch = next.TimeLeft;
        }
        return tree;

        long TimeOf(int round) => world.Clock.UnixOf(world.CupRounds.StartOf(cup, round));
    }

    /// <summary>Adds the pairings of a tournament that has been drawn, and how far the manager's club has got.</summary>
    /// <param name="entry">The club's entry, or null if it isn't in the tournament.</param>
    void AddRounds(CupTree tree, Cup cup, CupEntry? entry)
    {
        tree.QuarterFinals = TiesOf(cup, 0);
        tree.SemiFinals = TiesOf(cup, 1);
        tree.Finals = TiesOf(cup, 2);
        int latestRound = Math.Min(cup.Round, cup.Rounds - 1);
        tree.TournamentStageNumber = FirstStage + latestRound;
        if (entry == null)
            return;
        tree.UserStageNumber = FirstStage + (entry.IsStillIn ? latestRound : entry.LostIn);
        tree.HasUserWon = cup.IsOver && entry.IsStillIn;
    }

    string DescribeCup(Cup cup, CupEntry? entry)
    {
        if (world.CupRounds.IsPostponed(cup))
            return "Waiting for the playoffs";
        string others = entry != null && cup.IsOpen ? NamesOfOthers(entry) : "";
        return others != "" ? $"With {others}" : $"Divisions {Tournaments.TierOf(cup).DivisionsText}";
    }

    /// <summary>
    /// The number of free places. At least 1 while human managers can enter, because a computer club makes room for
    /// them if necessary.
    /// </summary>
    int SlotsLeftIn(Cup cup)
    {
        bool canHumansEnter = cup.IsOpen && world.CupRounds.CountManagersIn(cup) < Tournaments.ClubCount;
        int freePlaces = Tournaments.ClubCount - world.EntriesIn[cup.Id].Count;
        return Math.Max(canHumansEnter ? 1 : 0, freePlaces);
    }

    /// <summary>
    /// Names the other managers who have entered, human managers first. If there are several, only their last names
    /// fit.
    /// </summary>
    string NamesOfOthers(CupEntry entry)
    {
        var others = world
            .EntriesIn[entry.CupId]
            .Where(other => other != entry)
            .Select(other => world.ManagerOf(other.ClubId))
            .OrderBy(manager => manager.IsComputer)
            .Select(manager => manager.Name)
            .ToList();
        if (others.Count > 1)
            others = others.ConvertAll(Player.GetLastName);
        return Format.List(others.Count <= 2 ? others : [others[0], Quantity.Of(others.Count - 1, "other")]);
    }

    /// <summary>
    /// The ties of a round. If the current round hasn't been planned yet, these are the expected pairs. Empty for later
    /// rounds.
    /// </summary>
    List<KnockoutTie> TiesOf(Cup cup, int round)
    {
        var ties = world.TiesIn[(cup.Id, round)];
        if (ties.Count > 0)
            return ties.ConvertAll(tie => CupCards.CreateKnockout(tie, world));
        if (round != cup.Round)
            return [];
        return ExpectedPairsIn(cup)
            .ConvertAll(pair => new KnockoutTie
            {
                MatchId = CupCards.NoMatchId,
                HomeTeamId = pair.Home.Id,
                HomeTeamName = pair.Home.Name,
                HomeTeamLogoUrl = pair.Home.Logo,
                AwayTeamId = pair.Away.Id,
                AwayTeamName = pair.Away.Name,
                AwayTeamLogoUrl = pair.Away.Logo,
            });
    }

    /// <summary>
    /// The pairings of the current round, if it hasn't been planned yet. The weaker club will be at home.
    /// </summary>
    List<(Club Home, Club Away)> ExpectedPairsIn(Cup cup)
    {
        var remaining = world.EntriesIn[cup.Id].Where(entry => entry.IsStillIn).OrderBy(entry => entry.Place);
        var pairs = new List<(Club, Club)>();
        foreach (var pair in remaining.Chunk(2))
        {
            var weakerFirst = pair.OrderBy(entry => entry.Strength).ToList();
            pairs.Add((world.Clubs[weakerFirst[0].ClubId], world.Clubs[weakerFirst[1].ClubId]));
        }
        return pairs;
    }

    /// <summary>
    /// The club's current or next match, or null if the opponent isn't known. The match has no ID until it has been
    /// planned.
    /// </summary>
    public Match? NextMatchOf(Cup cup, Club club)
    {
        if (CupCards.NextMatchOf(cup, club, world) is { } match)
            return MatchCards.CreateFor(club, match, world);
        if (cup.IsOpen || cup.IsOver)
            return null;
        var ownPairs = ExpectedPairsIn(cup).FindAll(pair => pair.Home == club || pair.Away == club);
        return ownPairs is [var (home, away)] ? CreateExpectedMatch(cup, home, away) : null;
    }

    /// <summary>A match of the current round that hasn't been planned yet.</summary>
    Match CreateExpectedMatch(Cup cup, Club home, Club away)
    {
        var homeStars = Strength.Of(world.Lineups.ElevenOf(home, Kind));
        var awayStars = Strength.Of(world.Lineups.ElevenOf(away, Kind));
        var card = new Match
        {
            Id = CupCards.NoMatchId,
            Status = MatchStatus.Future,
            TimeLeft = world.Clock.SecondsTo(world.CupRounds.StartOf(cup, cup.Round)),
            HomeTeamBattingStrength = homeStars.Batting,
            HomeTeamBowlingStrength = homeStars.Bowling,
            AwayTeamBattingStrength = awayStars.Batting,
            AwayTeamBowlingStrength = awayStars.Bowling,
        };
        TeamCards.FillTeams(card, home, away, world);
        return card;
    }

    /// <summary>
    /// The money, achievements and experience that a club and its players have gained in a tournament.
    /// </summary>
    public TournamentGains GainsOf(Cup cup, Club club)
    {
        var matches = world
            .MatchesOf(club.Id)
            .Where(match => match.Status == MatchStatus.Ended && world.CupRounds.CupOf(match) == cup)
            .OrderBy(match => match.StartsAt)
            .ToList();
        return new()
        {
            MoneyText = DescribeMoney(cup, club, matches.Sum(match => match.Prize)),
            AchievementGains = SumAchievements(matches, club),
            PlayerAppearances = CountAppearances(matches, club),
        };
    }

    /// <summary>The progress that a club has made with each achievement.</summary>
    /// <param name="matches">The club's matches, in the order in which they were played.</param>
    static List<AchievementProgress> SumAchievements(List<ClubMatch> matches, Club club) =>
        [
            .. matches
                .SelectMany(match => match.ScoreOf(club.Id).Achievements)
                .GroupBy(gain => gain.Title)
                .Select(gains => new AchievementProgress
                {
                    Title = gains.Key,
                    TypeImageUrl = gains.Last().TypeImageUrl,
                    CurrentValue = gains.First().CurrentValue,
                    MaxValue = gains.Last().MaxValue,
                    Increase = gains.Sum(gain => gain.Increase),
                }),
        ];

    /// <summary>A club's players with the numbers of matches that they have played, the most frequent ones first.</summary>
    List<PlayerAppearances> CountAppearances(List<ClubMatch> matches, Club club) =>
        [
            .. matches
                .Select(world.ClubMatches.ScorecardOf)
                .OfType<Scorecard>()
                .SelectMany(scorecard => scorecard.InningsOf(club.Id).Own.BattingScoreCard)
                .GroupBy(batsman => batsman.PlayerId)
                .OrderByDescending(appearances => appearances.Count())
                .Select(appearances => new PlayerAppearances
                {
                    PlayerId = appearances.Key,
                    PlayerName = appearances.First().PlayerName,
                    MatchCount = appearances.Count(),
                }),
        ];

    /// <summary>
    /// Says what a club has won in a cup, or that it can't win the full prize any more. Empty if there is nothing to
    /// say.
    /// </summary>
    string DescribeMoney(Cup cup, Club club, int moneyWon)
    {
        if (moneyWon > 0)
            return $"We have won {Format.Money(moneyWon)}.";
        long moneyLeft = Kind.MoneyLeftToWin(club);
        if (Tournaments.IsSpecial(cup) || moneyLeft >= Tournaments.TierOf(cup).Prize)
            return "";
        return $"Tournaments can only earn us {Format.Money(moneyLeft)} more this season.";
    }
}
