namespace Vantrel.Server;

/// <summary>
/// A manager's request to another for a match or a series. Both managers pay their stakes when it is accepted. The
/// record is deleted after the last match, or if the request isn't accepted.
/// </summary>
sealed class ClubChallenge : Entity
{
    /// <summary>The name of a <see cref="ChallengeMatchKind"/>.</summary>
    public string Kind = "";

    /// <summary>The IDs of the two clubs.</summary>
    public int ChallengerId,
        ChallengedId;

    /// <summary>The challenger's message, or the name of the series.</summary>
    public string Message = "";

    /// <summary>
    /// Each manager's payment into the pot that the winner takes: the stake in Glintcoins, and the bounty in club
    /// money.
    /// </summary>
    public int Stake,
        Bounty;

    /// <summary>The challenger's cost in Glintcoins, whoever wins.</summary>
    public int Fee;
    public List<PlannedMatch> Matches = [];

    /// <summary>Whether either side may field players on loan.</summary>
    public bool TakesBorrowed = true;

    /// <summary>When the request expires, and when a computer manager will answer it. Both in world time.</summary>
    public long LastsUntil;
    public long AnswerAt = long.MaxValue;

    public bool IsAccepted;

    // the number of matches that have been played so far, and how many of them each club has won
    public int Played,
        ChallengerWins,
        ChallengedWins;

    public bool Has(int clubId) => ChallengerId == clubId || ChallengedId == clubId;

    public bool IsSeries => Matches.Count > 1;
}

/// <summary>The ground, time and pitch of a match in a challenge.</summary>
sealed class PlannedMatch
{
    public int HostId;

    /// <summary>When the match begins, in world time. 0 if it begins as soon as the challenge is accepted.</summary>
    public long StartsAt;

    public bool StartsOnAcceptance => StartsAt == 0;

    /// <summary>
    /// The pitch: the ID of one of the <see cref="Pitches"/>, or a custom pitch for this match. If neither is set, it
    /// is the host's usual pitch.
    /// </summary>
    public int PitchId;
    public CustomPitch? OwnPitch;

    /// <inheritdoc cref="ClubMatch.AvengedId"/>
    public int AvengedId;
}

sealed partial class World
{
    public Table<ClubChallenge> ClubChallenges => field ??= Table<ClubChallenge>();
    Index<int, ClubChallenge> ChallengesBy => field ??= ClubChallenges.IndexBy(challenge => challenge.ChallengerId);
    Index<int, ClubChallenge> ChallengesTo => field ??= ClubChallenges.IndexBy(challenge => challenge.ChallengedId);

    /// <summary>The requests that the club's manager has received and not answered yet.</summary>
    public List<ClubChallenge> ReceivedChallengesOf(int clubId) =>
        ChallengesTo[clubId].FindAll(challenge => !challenge.IsAccepted);

    /// <summary>The requests that the club's manager has sent, and that are still unanswered.</summary>
    public List<ClubChallenge> SentChallengesOf(int clubId) =>
        ChallengesBy[clubId].FindAll(challenge => !challenge.IsAccepted);

    /// <summary>
    /// The open requests and unfinished challenges between two clubs, whichever of them was the challenger.
    /// </summary>
    public List<ClubChallenge> ChallengesBetween(int clubId, int otherId) =>
        [.. ChallengesBy[clubId].Concat(ChallengesTo[clubId]).Where(challenge => challenge.Has(otherId))];
}
