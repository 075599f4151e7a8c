namespace Vantrel.Server;

/// <summary>Converts cups to the records that pages and news show.</summary>
static class CupCards
{
    /// <summary>The match ID where there is no match that can be opened.</summary>
    public const int NoMatchId = -1;

    /// <summary>The name of the round in which the given number of clubs is left.</summary>
    public static string NameOfRound(int clubs) =>
        clubs switch
        {
            2 => "final",
            4 => "semi-final",
            8 => "quarter-final",
            _ => $"round of {clubs}",
        };

    /// <summary>The match that a club is playing or plays next in a cup, or null if none is planned.</summary>
    public static ClubMatch? NextMatchOf(Cup cup, Club club, World world) =>
        world
            .MatchesOf(club.Id)
            .Where(match => match.Status != MatchStatus.Ended && world.CupRounds.CupOf(match) == cup)
            .MinBy(match => match.StartsAt);

    /// <summary>All matches that a club has played or will play in a cup, latest first.</summary>
    public static List<Match> MatchesOf(Cup cup, Club club, World world) =>
        [
            .. world
                .MatchesOf(club.Id)
                .Where(match => world.CupRounds.CupOf(match) == cup)
                .OrderByDescending(match => match.StartsAt)
                .Select(match => MatchCards.CreateFor(club, match, world)),
        ];

    /// <summary>Describes a tie that consists of one match, even if the match itself has been deleted.</summary>
    public static KnockoutTie CreateKnockout(CupTie tie, World world)
    {
        if (world.MatchesOfTie[tie.Id] is [var match, ..])
            return MatchCards.CreateKnockout(match, world);
        // matches are only deleted after they have ended, so this tie has a winner
        var home = world.Clubs[world.CupEntries[tie.HomeId].ClubId];
        var away = world.Clubs[world.CupEntries[tie.AwayId].ClubId];
        return new()
        {
            MatchId = NoMatchId,
            MatchTime = world.Clock.UnixOf(tie.StartsAt),
            HomeTeamId = home.Id,
            HomeTeamName = home.Name,
            HomeTeamLogoUrl = home.Logo,
            AwayTeamId = away.Id,
            AwayTeamName = away.Name,
            AwayTeamLogoUrl = away.Logo,
            WinnerTeamId = tie.WinnerId == tie.HomeId ? home.Id : away.Id,
        };
    }

    /// <summary>The quarter-finals, semi-finals and final of a cup, as far as they have been drawn.</summary>
    public static CupTree LastEight(Cup cup, World world)
    {
        int quarterFinals = cup.Rounds - 3;
        int semiFinals = cup.Rounds - 2;
        int final = cup.Rounds - 1;
        if (cup.Round < quarterFinals)
            return new();
        return new()
        {
            QuarterFinals = TiesIn(quarterFinals),
            SemiFinals = TiesIn(semiFinals),
            Finals = TiesIn(final),
            QuarterFinalsTime = TimeOf(quarterFinals),
            SemiFinalsTime = TimeOf(semiFinals),
            FinalsTime = TimeOf(final),
        };

        List<KnockoutTie> TiesIn(int round) =>
            world.TiesIn[(cup.Id, round)].ConvertAll(tie => CreateKnockout(tie, world));
        long TimeOf(int round) => world.Clock.UnixOf(world.CupRounds.StartOf(cup, round));
    }

    /// <summary>
    /// Describes what a finished match means for a club in its cup. Empty for a match outside the cups.
    /// </summary>
    public static MatchConsequences DescribeConsequences(ClubMatch match, Club club, World world)
    {
        if (world.CupRounds.CupOf(match) is not { } cup || world.CupRounds.EntryOf(match, club) is not { } entry)
            return new();
        var kind = world.CupRounds.KindOf(cup);
        string round = world.CupRounds.NameOf(cup, match.Round);
        string nextStep = DescribeNextStep(match, club, cup, entry, world);
        var (page, pageId) = kind.PageAfter(match, club, cup);
        return new()
        {
            Round = CodeOfRound(round),
            MoneyWon = match.Prize,
            HasCollectedRewards = true,
            ReputationWon = kind.ReputationOf(match, club),
            Title = $"{kind.HeadingOf(cup)} · {Format.Capitalized(round)}",
            NextText = kind.IsLevelKnockout(match) ? $"{CupKind.TieRule} {nextStep}" : nextStep,
            PageName = page,
            PageArguments = PageArguments.OfId(pageId),
        };
    }

    static string CodeOfRound(string name) =>
        name switch
        {
            "quarter-final" => "QUATERFINAL",
            "semi-final" => "SEMIFINAL",
            _ => name.ToUpperInvariant(),
        };

    /// <summary>Says what comes next for a club after a match, or how the cup has ended for it.</summary>
    static string DescribeNextStep(ClubMatch match, Club club, Cup cup, CupEntry entry, World world)
    {
        var kind = world.CupRounds.KindOf(cup);
        switch (CupRounds.FinalRankOf(cup, entry))
        {
            case 1:
                return kind.VictoryText;
            case 2:
                return "We finished second. On to the next one!";
            case > 2:
                return "We're out. On to the next one!";
        }
        if (NextMatchOf(cup, club, world) is { } next)
        {
            string opponent = world.Clubs[next.OpponentOf(club.Id)].Name;
            return $"Next: {world.CupRounds.NameOf(cup, next.Round)} against {opponent}";
        }
        // the cup only moves on to the next round when all clubs have played
        bool isRoundOver = match.Round < cup.Round;
        if (!isRoundOver)
            return kind.PendingAfter(match, club);
        string round = world.CupRounds.NameOf(cup, cup.Round);
        return kind.IsGroupRound(cup.Round) ? $"Next: {round}" : $"We're in the {round}!";
    }

    /// <summary>
    /// The final place and the prizes that a popup shows to a manager whose cup is over. Null if the cup isn't stored
    /// any more.
    /// </summary>
    public static CupResult? DescribeEnd(QueuedPopup popup, World world)
    {
        if (world.CupEntries.Find(popup.Value) is not { } entry || world.Cups.Find(entry.CupId) is not { } cup)
            return null;
        var kind = world.CupRounds.KindOf(cup);
        var club = world.Clubs[world.Managers[popup.ManagerId].ClubId];
        int place = CupRounds.FinalRankOf(cup, entry);
        string trophy = kind.TrophyOf(cup, place);
        return new()
        {
            PageId = kind.PageIdOf(cup, club),
            Title = popup.Title,
            Place = place,
            Trophy = trophy == "" ? $"medal_{place}" : trophy,
            PageName = kind.Page,
            RewardsData = new() { Money = popup.Money },
            ChestReward = popup.Won ?? new(),
        };
    }
}
