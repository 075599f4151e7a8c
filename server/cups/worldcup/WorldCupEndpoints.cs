/*
 * Answers three requests: the match list with the knockout tree, the group tables, and cheers for
 * a match. The constructor binds each request to its method. Both page methods read the cup from
 * the fantasy league on every call and build their reply from the world's indexes of ties and
 * matches, so nothing is cached here. Before there is a cup, they return pages with little or no
 * content instead of refusing.
 */
namespace Vantrel.Server;

/// <summary>Endpoints for the pages on which all managers can follow the world cup.</summary>
sealed class WorldCupEndpoints : Endpoints
{
    readonly WorldCup kind;

    public WorldCupEndpoints(World world)
        : base(world)
    {
        kind = world.MatchKinds.Find<WorldCup>();
        Map(ApiHelper.GetWorldCupMatchesList).To(ShowMatches);
        Map(ApiHelper.GetWorldCupGroupsData).To(ShowGroups);
        Map(ApiHelper.SendCheer).To(Cheer);
    }

    ApiResponse Cheer(Manager manager, int clubId, int matchId)
    {
        var match = World.Matches.Find(matchId) ?? throw new Refusal("This match is no longer available.");
        World.Cheers.Cheer(manager, match, clubId);
        return new();
    }

    /// <summary>The latest cup that has been drawn. All pages show this cup.</summary>
    Cup? Cup => World.FantasyLeague.Cup;

    /// <summary>Shows the latest world cup: its matches, its bracket, and when the next round begins.</summary>
    WorldCupMatchesData ShowMatches(Manager manager)
    {
        // Counts down to the next cup's draw. This stays for a missing or finished cup, but is
        // replaced below while a cup is running.
        var page = new WorldCupMatchesData { TimeLeft = World.Clock.SecondsTo(World.FantasyLeague.NextCup.DrawnAt) };
        if (Cup is not { } cup)
            return page;
        // Rounds are joined in ascending order and then reversed as a whole, so ties 1 and 2 of
        // round 0 and tie 3 of round 1 come out as 3, 2, 1. Matches within a tie keep their order.
        var latestTiesFirst = Enumerable.Range(0, cup.Rounds).SelectMany(round => TiesIn(cup, round)).Reverse();
        var matches = latestTiesFirst.SelectMany(tie => World.MatchesOfTie[tie.Id]);
        page.Matches = [.. matches.Select(match => CreateCard(manager, match))];
        page.Knockouts = CreateTree(cup);
        // While a cup is running, this finds an earlier one. Once the latest cup is over, its own
        // winner can be the holder.
        if (World.CupsOf[(kind.Name, 0)].FindLast(earlier => earlier.IsOver) is { } lastFinished)
            page.Holder = TeamCards.Create(World.Clubs[lastFinished.WinnerId], World);
        if (!cup.IsOver)
        {
            page.Stage = World.FantasyLeague.NameOf(cup, cup.Round);
            page.TimeLeft = TimeToCurrentRound(cup);
        }
        return page;
    }

    /// <summary>The real seconds until the current round begins, or 0 if it has begun.</summary>
    int TimeToCurrentRound(Cup cup)
    {
        // The first tie stands for the whole round. A round without ties falls back to its
        // scheduled start.
        long start = TiesIn(cup, cup.Round) is [var firstTie, ..]
            ? firstTie.StartsAt
            : World.CupRounds.StartOf(cup, cup.Round);
        return start <= World.Now ? 0 : World.Clock.SecondsTo(start);
    }

    Match CreateCard(Manager manager, ClubMatch match) => MatchCards.CreateFor(ClubOf(manager), match, World);

    List<CupTie> TiesIn(Cup cup, int round) => World.TiesIn[(cup.Id, round)];

    CupTree CreateTree(Cup cup)
    {
        var tree = CupCards.LastEight(cup, World);
        tree.TournamentCard = new()
        {
            TournamentType = "world_cup",
            WinnerReward = CreatePrize(1),
            RunnerUpReward = CreatePrize(2),
            ThirdAndFourthReward = CreatePrize(3),
        };
        return tree;

        // Integer division by the place gives 2,100,000, 1,050,000 and 700,000.
        static CurrencyReward CreatePrize(int place) => new() { Money = WorldCup.PrizeOf(place) };
    }

    /// <summary>Shows the tables and matches of all groups.</summary>
    WorldCupGroupsData ShowGroups(Manager manager)
    {
        if (Cup is not { } cup)
            return new();
        // The home side's entry is enough to tell a tie's group. Knockout ties are left out, and a
        // group without ties gets an empty list, because a lookup doesn't throw for a missing key.
        var tiesByGroup = Enumerable
            .Range(0, kind.GroupRounds)
            .SelectMany(round => TiesIn(cup, round))
            .ToLookup(tie => World.CupEntries[tie.HomeId].Group);
        var page = new WorldCupGroupsData();
        // The index counts from 0 and must agree with the entries' group numbers. Group 0 is shown
        // with ID 1 and the name A.
        foreach (var (number, group) in World.CupRounds.GroupsOf(cup).Index())
        {
            var matches = tiesByGroup[number].SelectMany(tie => World.MatchesOfTie[tie.Id]);
            page.Groups.Add(
                new()
                {
                    Id = number + 1,
                    Name = $"{(char)('A' + number)}",
                    QualifierCount = kind.WinnersPerGroup,
                    Teams = group.ConvertAll(CreateRow),
                    Matches = [.. matches.Select(match => CreateCard(manager, match))],
                }
            );
        }
        return page;
    }

    Team CreateRow(CupEntry entry)
    {
        var club = World.Clubs[entry.ClubId];
        // Only entries with a standing may be passed in, as those of the groups are expected to
        // be.
        var row = entry.Standing!;
        return new()
        {
            Id = club.Id,
            Name = club.Name,
            ClubLogoUrl = club.Logo,
            MatchesPlayed = row.Played,
            CupGroupPoints = row.Points,
            Wins = row.Won,
            Losses = row.Lost,
            Ties = row.Tied,
            NetRunRate = (float)row.RunRate,
        };
    }
}
