namespace Vantrel.Server;

/// <summary>
/// Matches that managers arrange with each other outside competitions. They don't tire players, and the winner gets the
/// stakes of both managers. Matches that cost Glintcoins also earn reputation, and winning them counts towards an
/// achievement.
/// </summary>
abstract class ChallengeMatchKind(World world) : ClubMatchKind(world)
{
    /// <summary>
    /// Whether managers can play as many matches of this kind as they like, for nothing. Players don't learn from those:
    /// whoever played hundreds would be unbeatable.
    /// </summary>
    protected virtual bool IsFree => false;

    public override bool ChangesPlayers => !IsFree;

    public override float TirednessFrom(ClubMatch match) => 0;

    public override List<Cricketer> SquadOf(Club club, ClubMatch match)
    {
        var challenge = World.ClubChallenges.Find(match.ChallengeId);
        return World.EligiblePlayersOf(club, withBorrowed: challenge == null || challenge.TakesBorrowed);
    }

    /// <summary>The name that managers see.</summary>
    public abstract string Title { get; }

    protected virtual bool BringsReputation => true;

    /// <summary>The title of a finished match in the notice to one of its clubs.</summary>
    protected virtual string TitleFor(Club club, ClubMatch match) => Title;

    protected virtual bool NotifiesOfResult => true;

    public override void RecordResult(ClubMatch match, Club club, MatchInnings own, MatchInnings other)
    {
        // a match against a league's all-stars is stored with one of the league's clubs as the away side; that club
        // didn't play, so it gets no rewards
        if (match.AllStarLeagueId != 0 && club.Id == match.AwayId)
            return;
        // remove the notice that announced the match
        World.Notices.Withdraw(World.ManagerOf(club.Id), PageNames.Match, match.Id);
        if (NotifiesOfResult)
            AddResultNotice(match, club);
        if (BringsReputation)
            PayReputation(match, club);
    }

    void AddResultNotice(ClubMatch match, Club club)
    {
        // urgent if both managers are human, because they are waiting for the result
        bool isUrgent = World.IsHumanClub(match.OpponentOf(club.Id));
        World.Notices.Add(
            World.ManagerOf(club.Id),
            $"{MatchCards.ResultFor(club, match, World)} · {TitleFor(club, match)}",
            PageNames.MatchSummary,
            match.Id,
            urgentUntil: isUrgent ? World.Now + WorldClock.Day : 0
        );
    }

    /// <summary>Gives a club's manager reputation for the result, and records a win that counts.</summary>
    void PayReputation(ClubMatch match, Club club)
    {
        var manager = World.ManagerOf(club.Id);
        var opponent = World.Clubs[match.OpponentOf(club.Id)];
        bool hasCountedWin =
            match.WinnerId == club.Id && World.Challenges.IsWinCounted(club, Strength.Of(opponent, World, match));
        bool isTie = match.WinnerId == Match.NoTeam;
        int reputation = Reputations.PointsForResult(hasCountedWin, isTie);
        match.ScoreOf(club.Id).Reputation = reputation;
        World.Reputations.Earn(manager, reputation, $"{Title} against {MatchCards.OpponentOf(club.Id, match, World)}");
        if (!hasCountedWin)
            return;
        World.PlayNowPool.RecordWin(manager);
        World.Actions.Record(manager, Actions.ChallengeWin);
    }

    public override void Close(ClubMatch match) => World.Challenges.RecordResult(match);

    public override void CountOnly(ClubMatch match) => World.Challenges.CountOnly(match);
}

/// <summary>A challenge, with or without a stake.</summary>
sealed class Exhibitions(World world) : ChallengeMatchKind(world)
{
    public const string Kind = "EXHIBITION";

    public override string Name => Kind;
    public override string Initials => "E";
    public override string Title => "Challenge";
}

/// <summary>Practice matches. They cost nothing and earn no reputation, but managers can agree on a bounty.</summary>
sealed class Friendlies(World world) : ChallengeMatchKind(world)
{
    public const string Kind = "FRIENDLY";

    public override string Name => Kind;
    public override string Initials => "F";
    public override string Title => "Friendly";
    protected override bool IsFree => true;
    protected override bool BringsReputation => false;
}

/// <summary>A challenge to a club that has beaten the manager's club.</summary>
sealed class Revenges(World world) : ChallengeMatchKind(world)
{
    public const string Kind = "REVENGE";
    public const string OfferText = "Ask them for another match, on a pitch that suits us better.";

    public override string Name => Kind;
    public override string Initials => "R";
    public override string Title => "Revenge";
}

/// <summary>A match that one manager pays for, without asking the opponent.</summary>
sealed class InstantMatches(World world) : ChallengeMatchKind(world)
{
    public const string Kind = "INSTANT";

    public override string Name => Kind;
    public override string Initials => "I";
    public override string Title => "Instant match";

    /// <summary>Refunds the price of a match that couldn't be played.</summary>
    public override void CountOnly(ClubMatch match)
    {
        base.CountOnly(match);
        if (match.IsCalledOff)
            World.Bank.PayGlintcoins(World.ManagerOf(match.HomeId), ClubRules.InstantFee, $"{Title} called off");
    }
}

/// <summary>A match that is played from start to end at the moment it is requested.</summary>
sealed class BlitzMatches(World world) : ChallengeMatchKind(world)
{
    public const string Kind = "BLITZ";

    public override string Name => Kind;
    public override string Initials => "B";
    public override string Title => "Blitz";
    protected override bool NotifiesOfResult => false;
}

/// <summary>The matches of a series between the same two clubs.</summary>
sealed class SeriesMatches(World world) : ChallengeMatchKind(world)
{
    public const string Kind = "BILATERAL";

    public override string Name => Kind;
    public override string Initials => "S";
    public override string Title => "Series";
    protected override bool IsFree => true;

    protected override string TitleFor(Club club, ClubMatch match) =>
        World.ChallengeSeries.StandingOf(club, match) is { } standing ? $"{Title}, {standing}" : Title;

    protected override bool BringsReputation => false;
}
