using System.Numerics;

namespace Vantrel.Server;

/// <summary>
/// The season's largest cup: a knockout for clubs from all divisions. Clubs first meet others of similar strength, but
/// later opponents can be much stronger. Each win pays as much as a league win.
/// </summary>
sealed class ChallengerCup(World world) : CupKind(world)
{
    public const string Kind = "CHALLENGER_CUP";
    public const int Fee = 3;

    /// <summary>
    /// The time of the draw, counted from <see cref="Seasons.FirstMidnight"/>, and the time of the first round, counted
    /// from the draw. Both are in world time, and early enough for the final to end before the playoffs begin.
    /// </summary>
    const int DrawTimeInSeason = 4 * WorldClock.Day + 9 * WorldClock.Hour;
    const int TimeFromDrawToFirstRound = 23 * WorldClock.Hour;

    /// <summary>In cups with more rounds than this, there are no rest days between rounds.</summary>
    const int MaxRoundsWithRest = 7;

    public override string Name => Kind;
    public override string Initials => "C";
    public override string Title => "Challenger Cup";
    public override string Page => PageNames.ChallengerCup;
    public override int MinLevel => Reputations.LevelOf(Feature.ChallengerCup);

    public override int FeeOf(Cup cup) => Fee;

    public override bool HasBoosts => true;

    public override bool IsRemembered(Cup cup) => true;

    /// <summary>Long enough for managers to know their next opponent as soon as a round is over.</summary>
    public override int PlanningLeadTime => 2 * WorldClock.Day;

    public override int MaxEntries => 1 << BitOperations.Log2((uint)World.Clubs.Count(club => club.LeagueId != 0));

    /// <summary>The number of clubs in the largest knockout that the entrants and computer clubs can fill.</summary>
    int FieldSizeFor(int entered)
    {
        int computerClubs = World.Clubs.Count(club => club.LeagueId != 0 && !World.IsHumanClub(club.Id));
        int largestFullField = 1 << BitOperations.Log2((uint)(entered + computerClubs));
        int fieldForEntrants = (int)BitOperations.RoundUpToPowerOf2((uint)entered);
        return Math.Max(fieldForEntrants, largestFullField);
    }

    public override int RoundsOf(Cup cup) =>
        cup.IsOpen ? BitOperations.Log2((uint)FieldSizeFor(World.EntriesIn[cup.Id].Count)) : cup.Rounds;

    public override long GetNextDraw(int level) => World.Seasons.NextMoment(DrawTimeInSeason);

    public override long StartOf(Cup cup, int round)
    {
        int daysPerRound = RoundsOf(cup) > MaxRoundsWithRest ? 1 : 2;
        return cup.DrawnAt + TimeFromDrawToFirstRound + round * daysPerRound * (long)WorldClock.Day;
    }

    public override List<CupEntry> Draw(Cup cup, List<CupEntry> entered) =>
        DrawByStrength(cup, entered, FieldSizeFor(entered.Count));

    public int PrizeOfARound(Club club) =>
        World.Leagues.Find(club.LeagueId) is { } league ? LeaguePrizes.OfAWin(league) : 0;

    /// <summary>The winner's prize, on top of the prizes for each round. The runner-up gets half of it.</summary>
    public int PrizeOfTheCup(Club club) => 300_000 * World.Pyramid.PrizeFactorOf(club);

    public override void RecordResult(ClubMatch match, Club club, MatchInnings own, MatchInnings other)
    {
        base.RecordResult(match, club, own, other);
        if (match.KnockoutWinnerId != club.Id || !World.IsHumanClub(club.Id))
            return;
        match.Prize = PrizeOfARound(club);
        string opponent = World.Clubs[match.OpponentOf(club.Id)].Name;
        World.Bank.Pay(club, match.Prize, MoneyKind.Cups, $"{Title}: beat {opponent}");
    }

    public override string TrophyOf(Cup cup, int place) =>
        place switch
        {
            1 => "challenger_cup",
            2 => "challenger_runnerup",
            _ => "",
        };

    public override void Reward(Cup cup, CupEntry entry, int place)
    {
        int money = place <= 2 ? PrizeOfTheCup(World.Clubs[entry.ClubId]) / place : 0;
        int reputation = place == 1 ? LeaguePrizes.Reputation : 0;
        Pay(cup, entry, place, money, reputation);
    }
}
