namespace Vantrel.Server;

/// <summary>Creates the cards and knockout brackets that show tournaments to a manager.</summary>
sealed class TournamentCards(World world)
{
    // the client's names for normal and special tournaments
    const string Usual = "knockouts";
    const string Special = "special_knockouts";

    // the client's numbers for the stage before the draw and for the quarter-finals
    const int StageBeforeDraw = 1;
    const int FirstStage = 2;

    Tournaments Kind => world.MatchKinds.Find<Tournaments>();

    public TournamentCard CreateCard(Cup cup, Manager manager)
    {
        var kind = Kind;
        var tier = Tournaments.TierOf(cup);
        bool isSpecial = Tournaments.IsSpecial(cup);
        var card = new TournamentCard
        {
            TournamentId = cup.Id,
            Type = isSpecial ? Special.ToUpperInvariant() : Usual,
            TournamentType = isSpecial ? Special : Usual,
            IsSpecialTournament = isSpecial,
            TournamentTitle = kind.TitleOf(cup),
            InfoTitle = kind.TitleOf(cup),
            DivisionsText = tier.DivisionsText,
            Stars = tier.Stars,
            EntryFee = kind.FeeOf(cup),
            SlotsLeftText = $"{SlotsLeftIn(cup)}",
            TimeLeft = cup.IsOpen ? world.Clock.SecondsTo(cup.DrawnAt) : 0,
        };
        AddPrizes(card, cup);
        AddEntry(card, cup, manager);
        return card;
    }

    static void AddPrizes(TournamentCard card, Cup cup)
    {
        var tier = Tournaments.TierOf(cup);
        switch (Tournaments.PrizeOf(cup))
        {
            case TournamentPrize.Money:
                card.InfoDescription = $"It's for {tier.ClubsText}.";
                card.WinnerReward = Money(1);
                card.RunnerUpReward = Money(2);
                card.ThirdAndFourthReward = Money(3);
                card.FifthToEighthReward = Money(5);
                break;
            case TournamentPrize.CoachCards:
                card.InfoDescription = "You can win cards for your personal coach.";
                int rank = cup.Level % TournamentTier.All.Length;
                card.Rewards = Things(place =>
                    new() { CoachCards = Coaches(TournamentPrizes.CoachCards(rank, place)) }
                );
                break;
            case TournamentPrize.JerseyPoints:
                card.InfoDescription = "You can win points for your youth scout's jerseys.";
                card.Rewards = Things(place =>
                    new() { JerseyPoints = Points(TournamentPrizes.SureRarity, TournamentPrizes.JerseyPoints(place)) }
                );
                card.PrizeType = "jersey_points";
                card.WinnerKit = new()
                {
                    SureRewards = new()
                    {
                        JerseyPoints = Points(TournamentPrizes.SureRarity, TournamentPrizes.SurePoints),
                    },
                    LuckyRewards = new()
                    {
                        JerseyPoints = Points(TournamentPrizes.LuckyRarity, TournamentPrizes.LuckyPoints),
                    },
                };
                break;
        }

        CurrencyReward Money(int place) => new() { Money = TournamentPrizes.Money(tier, place) };

        static RewardsByPlace Things(Func<int, TournamentReward> of) =>
            new()
            {
                HasRewards = 1,
                Winner = of(1),
                RunnerUp = of(2),
                ThirdAndFourth = of(3),
                FifthToEighth = of(5),
            };

        static CoachCardPrize Coaches(CardBundle cards) =>
            new()
            {
                Level = cards.Level,
                Count = cards.Count,
                CardName = $"{CoachCards.NameOf(cards.Level)} {(cards.Count == 1 ? "coach" : "coaches")}",
            };

        static JerseyPointsRewardData Points(int rarity, int points) =>
            new()
            {
                Rarity = rarity,
                Points = points,
                RarityName = ScoutBook.NameOf(rarity).ToUpperInvariant(),
            };
    }

    /// <summary>
    /// Fills in whether a manager can enter, who has invited them, and which other tournament they would have to leave.
    /// </summary>
    void AddEntry(TournamentCard card, Cup cup, Manager manager)
    {
        var kind = Kind;
        var club = world.Clubs[manager.ClubId];
        card.IsUserAlreadyRegistered = world.CupRounds.EntryOf(cup, club) != null;
        card.IsOpenToUser = kind.IsFor(cup, club);
        card.Note =
            !card.IsSpecialTournament && kind.MoneyLeftToWin(club) is var toWin && toWin < Tournaments.TierOf(cup).Prize
                ? $"We can still win {Format.Money(toWin)} this season"
            : world.CupRounds.DescribeLastResult(club, Tournaments.Kind, cup.Level) is { } last ? $"Last time: {last}"
            : "Lose once, and you're out";
        if (card.IsUserAlreadyRegistered || !cup.IsOpen)
            return;

        string whyNot = kind.WhyNotEnter(club, cup);
        card.WhyNoEntry = whyNot;
        card.LockDescription = card.IsOpenToUser ? "" : whyNot;
        card.CanRegister = whyNot == "";
        if (whyNot != "")
            return;

        string invitation = DescribeInvitations(cup, manager);
        string change = "";
        if (world.TournamentInvitations.UpcomingTournamentOf(manager) is { } earlier)
        {
            card.TournamentToLeave = kind.TitleOf(earlier);
            card.RefundedFee = world.CupRounds.EntryOf(earlier, club)!.Fee;
            change = $"We'd leave the {card.TournamentToLeave} for it";
            card.Note = $"{change}, and get {Quantity.Of(card.RefundedFee, "Glintcoin")} back";
        }
        if (invitation != "")
            card.CustomMessage = Format.Facts(invitation, change);
    }

    /// <summary>
    /// Names somebody who has invited the manager to a cup, or else friends who have entered it. Empty if there are
    /// none.
    /// </summary>
    string DescribeInvitations(Cup cup, Manager manager) =>
        world.TournamentInvitations.HostsOf(manager, cup) is [.., var host] ? $"{host.Name} has invited you"
        : world.TournamentInvitations.FriendsIn(cup, manager) is { Count: > 0 } friends
            ? $"{Format.List(friends.ConvertAll(friend => friend.Name))} {(friends.Count == 1 ? "is" : "are")} in it"
        : "";

    /// <summary>
    /// The card that shows the Challenger Cup in the list of tournaments, although the cup has a page of its own.
    /// </summary>
    public TournamentCard CardOfChallengerCup(Club club)
    {
        var kind = world.MatchKinds.Find<ChallengerCup>();
        var next = world
            .MatchesOf(club.Id)
            .Where(match => match.Kind == kind.Name && match.Status != MatchStatus.Ended)
            .MinBy(match => match.StartsAt);
        return new()
        {
            TournamentId = -1,
            Type = "CORPORATE",
            Note = kind.Title,
            PrizeText = $"{Format.Money(kind.PrizeOfTheCup(club))} for the winner",
            CustomMessage =
                next == null ? "Draw in"
                : next.Status == MatchStatus.Live ? "Live now"
                : "We play in",
            TimeLeft = world.Clock.SecondsTo(next?.StartsAt ?? world.CupRounds.NextCupOf(kind).DrawnAt),
        };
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
            return tree;
        }
        tree.QuarterFinals = Round(cup, 0);
        tree.SemiFinals = Round(cup, 1);
        tree.Finals = Round(cup, 2);
        tree.TournamentStageNumber = FirstStage + Math.Min(cup.Round, cup.Rounds - 1);
        tree.UserStageNumber =
            entry == null ? 0
            : entry.IsStillIn ? tree.TournamentStageNumber
            : FirstStage + entry.LostIn;
        tree.HasUserWon = cup.IsOver && entry is { IsStillIn: true };
        if (NextMatchOf(cup, club) is { } next)
        {
            tree.NextMatch = next;
            tree.SecondsUntilNextMatch = next.TimeLeft;
        }
        return tree;

        long TimeOf(int round) => world.Clock.UnixOf(world.CupRounds.StartOf(cup, round));
    }

    string DescribeCup(Cup cup, CupEntry? entry) =>
        world.CupRounds.IsPostponed(cup) ? "Waiting for the playoffs"
        : entry != null && cup.IsOpen && CompanyOf(entry) is not "" and var company ? $"With {company}"
        : $"Divisions {Tournaments.TierOf(cup).DivisionsText}";

    /// <summary>
    /// The number of free places. At least 1 while human managers can enter, because a computer club makes room for
    /// them if necessary.
    /// </summary>
    int SlotsLeftIn(Cup cup) =>
        Math.Max(
            world.CupRounds.CountManagersIn(cup) < Tournaments.ClubCount && cup.IsOpen ? 1 : 0,
            Tournaments.ClubCount - world.EntriesIn[cup.Id].Count
        );

    /// <summary>
    /// Names the other managers who have entered, human managers first. If there are several, only their last names
    /// fit.
    /// </summary>
    string CompanyOf(CupEntry entry)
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

    /// <summary>The ties of a round, or the expected pairs if it hasn't been planned yet.</summary>
    List<KnockoutTie> Round(Cup cup, int round) =>
        world.TiesIn[(cup.Id, round)] is { Count: > 0 } ties
            ? ties.ConvertAll(tie => CupCards.CreateKnockout(tie, world))
            :
            [
                .. Expected(cup, round)
                    .Select(pair => new KnockoutTie
                    {
                        MatchId = -1,
                        HomeTeamId = pair.Home.Id,
                        HomeTeamName = pair.Home.Name,
                        HomeTeamLogoUrl = pair.Home.Logo,
                        AwayTeamId = pair.Away.Id,
                        AwayTeamName = pair.Away.Name,
                        AwayTeamLogoUrl = pair.Away.Logo,
                    }),
            ];

    /// <summary>
    /// The expected pairings of the current round, if it hasn't been planned yet. Empty for all other rounds.
    /// </summary>
    IEnumerable<(Club Home, Club Away)> Expected(Cup cup, int round) =>
        from pair in round != cup.Round
            ? []
            : world.EntriesIn[cup.Id].Where(entry => entry.IsStillIn).OrderBy(entry => entry.Place).Chunk(2)
        let weaker = pair.MinBy(entry => entry.Strength)!
        select (world.Clubs[weaker.ClubId], world.Clubs[pair.First(entry => entry != weaker).ClubId]);

    /// <summary>
    /// The club's current or next match, or null if the opponent isn't known. The match's ID is -1 until it has been
    /// planned.
    /// </summary>
    public Match? NextMatchOf(Cup cup, Club club)
    {
        if (CupCards.NextMatchOf(cup, club, world) is { } match)
            return MatchCards.CreateFor(club, match, world);
        if (cup.IsOpen || cup.IsOver)
            return null;
        if (
            Expected(cup, cup.Round).Where(pair => pair.Home == club || pair.Away == club).ToList()
            is not [var (home, away)]
        )
            return null;
        var homeStars = Strength.Of(world.Lineups.ElevenOf(home, Kind));
        var awayStars = Strength.Of(world.Lineups.ElevenOf(away, Kind));
        var card = new Match
        {
            Id = -1,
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
        var players = matches
            .Select(world.ClubMatches.ScorecardOf)
            .OfType<Scorecard>()
            .SelectMany(cards => cards.Of(club.Id).Own.BattingScoreCard);
        long left = Kind.MoneyLeftToWin(club);
        return new()
        {
            MoneyText =
                matches.Sum(match => match.Prize) is > 0 and var won ? $"We have won {Format.Money(won)}."
                : Tournaments.IsSpecial(cup) || left >= Tournaments.TierOf(cup).Prize ? ""
                : $"Tournaments can only earn us {Format.Money(left)} more this season.",
            AchievementGains =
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
            ],
            PlayerAppearances =
            [
                .. players
                    .GroupBy(player => player.PlayerId)
                    .OrderByDescending(player => player.Count())
                    .Select(player => new PlayerAppearances
                    {
                        PlayerId = player.Key,
                        PlayerName = player.First().PlayerName,
                        MatchCount = player.Count(),
                    }),
            ],
        };
    }
}
