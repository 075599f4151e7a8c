namespace Vantrel.Server;

/// <summary>
/// One manager asks another for a match, or for a series. Once it is accepted, it holds what both have put in until the last of its
/// matches is over. What was refused, taken back or paid is gone.
/// </summary>
sealed class ClubChallenge : Entity
{
    /// <summary>The name of an <see cref="AgreedMatches"/>.</summary>
    public string Kind = "";

    /// <summary>The clubs of both managers.</summary>
    public int ChallengerId, ChallengedId;

    /// <summary>What the one tells the other; for a series, how it is called.</summary>
    public string Message = "";

    /// <summary>Glintcoins and club money that each puts in, and the winner gets.</summary>
    public int Stake, Bounty;

    /// <summary>Glintcoins that the match costs the challenger, whoever wins.</summary>
    public int Fee;
    public List<PlannedMatch> Matches = [];

    /// <summary>False: whoever is only borrowed stays out of it, on both sides.</summary>
    public bool TakesBorrowed = true;

    /// <summary>On the world's clock: from then on it is too late to accept, and when a computer manager has made up his mind.</summary>
    public long LastsUntil, AnswerAt = long.MaxValue;

    public bool IsAccepted;

    // how the matches have gone so far
    public int Played, ChallengerWins, ChallengedWins;

    public bool Has(int clubId) => ChallengerId == clubId || ChallengedId == clubId;

    public bool IsSeries => Matches.Count > 1;
}

/// <summary>Where and when a match is to be played.</summary>
sealed class PlannedMatch
{
    public int HostId;

    /// <summary>On the world's clock; 0: as soon as it is accepted.</summary>
    public long StartsAt;

    /// <summary>Either one of the <see cref="Pitches"/>, or made for this match; 0 and null: that of the host.</summary>
    public int PitchId;
    public CustomPitch? OwnPitch;

    /// <inheritdoc cref="LeagueMatch.AvengedId"/>
    public int AvengedId;
}

sealed partial class World
{
    public Table<ClubChallenge> ClubChallenges => field ??= Table<ClubChallenge>();
    Index<int, ClubChallenge> ChallengesBy => field ??= ClubChallenges.By(challenge => challenge.ChallengerId);
    Index<int, ClubChallenge> ChallengesTo => field ??= ClubChallenges.By(challenge => challenge.ChallengedId);

    /// <summary>What the club's manager has been asked, and hasn't answered.</summary>
    public List<ClubChallenge> AskedOf(int clubId) => ChallengesTo[clubId].FindAll(challenge => !challenge.IsAccepted);

    /// <summary>What the club's manager has asked, and nobody has answered.</summary>
    public List<ClubChallenge> AskedBy(int clubId) => ChallengesBy[clubId].FindAll(challenge => !challenge.IsAccepted);

    /// <summary>What both clubs have open between them, whoever has asked.</summary>
    public List<ClubChallenge> OpenBetween(int clubId, int otherId) =>
        [.. ChallengesBy[clubId].Concat(ChallengesTo[clubId]).Where(challenge => challenge.Has(otherId))];
}
