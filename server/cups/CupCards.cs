namespace Vantrel.Server;

/// <summary>Converts cups to the records that pages and news show.</summary>
static class CupCards
{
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
        var home = world.Clubs[world.CupEntries[tie.HomeId].ClubId];
        var away = world.Clubs[world.CupEntries[tie.AwayId].ClubId];
        return new()
        {
            MatchId = -1,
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
        int first = cup.Rounds - 3;
        if (cup.Round < first)
            return new();
        return new()
        {
            QuarterFinals = Ties(0),
            SemiFinals = Ties(1),
            Finals = Ties(2),
            QuarterFinalsTime = TimeOf(0),
            SemiFinalsTime = TimeOf(1),
            FinalsTime = TimeOf(2),
        };

        List<KnockoutTie> Ties(int round) =>
            world.TiesIn[(cup.Id, first + round)].ConvertAll(tie => CreateKnockout(tie, world));
        long TimeOf(int round) => world.Clock.UnixOf(world.CupRounds.StartOf(cup, first + round));
    }

    /// <summary>
    /// Describes what a finished match means for a club in its cup. Empty for a match outside the cups.
    /// </summary>
    public static MatchConsequences DescribeConsequences(ClubMatch match, Club club, World world)
    {
        if (world.CupRounds.CupOf(match) is not { } cup || world.CupRounds.EntryOf(match, club) is not { } entry)
            return new();
        var kind = world.CupRounds.KindOf(cup);
        int place = CupRounds.FinalRankOf(cup, entry);
        string round = world.CupRounds.NameOf(cup, match.Round);
        var (page, pageId) = kind.PageAfter(match, club, cup);
        return new()
        {
            Round = round switch
            {
                "quarter-final" => "QUATERFINAL",
                "semi-final" => "SEMIFINAL",
                _ => round.ToUpperInvariant(),
            },
            MoneyWon = match.Prize,
            HasCollectedRewards = true,
            ReputationWon = kind.ReputationOf(match, club),
            Title = $"{kind.HeadingOf(cup)} · {Format.Capitalized(round)}",
            NextText =
                (kind.LacksWinner(match) ? $"{CupKind.TieRule} " : "")
                + (
                    place == 1 ? "The cup is ours!"
                    : place > 0 ? $"{(place == 2 ? "We finished second" : "We're out")}. The next one is open!"
                    : NextMatchOf(cup, club, world) is { } next
                        ? $"Next: {world.CupRounds.NameOf(cup, next.Round)} against {world.Clubs[next.OpponentOf(club.Id)].Name}"
                    : match.Round == cup.Round && cup.OpenTies == 0 ? kind.PendingAfter(match, club)
                    : $"We're in the {world.CupRounds.NameOf(cup, cup.Round)}!"
                ),
            PageName = page,
            PageArguments = PageArguments.OfId(pageId),
        };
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
        int place = CupRounds.FinalRankOf(cup, entry);
        return new()
        {
            PageId = kind.PageIdOf(cup, world.Clubs[world.Managers[popup.ManagerId].ClubId]),
            Title = popup.Title,
            Place = place,
            Trophy = kind.TrophyOf(cup, place) is not "" and var trophy ? trophy : $"medal_{place}",
            PageName = kind.Page,
            RewardsData = new() { Money = popup.Money },
            ChestReward = popup.Won ?? new(),
        };
    }
}
