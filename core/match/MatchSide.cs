namespace Vantrel.Core;

/// <summary>One side of a match, in the same words whether it plays at home or away.</summary>
/// <param name="Performance">How it has batted: "148/6". Empty until it has, or while nobody is told.</param>
public sealed record MatchSide(int TeamId, string Name, string Logo, string Performance = "")
{
    /// <summary>The same where something has to stand there.</summary>
    public string Score => Performance == "" ? "-/-" : Performance;

    public string Overs { get; init; } = "";

    /// <summary>How long it took, too: "148/6 (19.2)".</summary>
    public string Innings => Overs == "" ? Performance : $"{Performance} ({Overs})";

    public string JerseyType { get; init; } = "";
    public string ManagerName { get; init; } = "";
    public string ManagerPicture { get; init; } = "";
    public float Batting { get; init; }
    public float Bowling { get; init; }
    public IReadOnlyList<Player> Players { get; init; } = [];

    /// <summary>The other side has won.</summary>
    public bool Lost { get; init; }
}

partial class Match
{
    public MatchSide Side(bool home) => home
        ? new(HomeTeamId, HomeTeamName, HomeTeamClubLogoUrl, HomeTeamPerformance)
        {
            Overs = HomeTeamOvers, JerseyType = HomeTeamJerseyType, Players = HomeTeamPlayers,
            ManagerName = HomeTeamUserName, ManagerPicture = HomeTeamUserProfilePictureUrl,
            Batting = HomeTeamBattingStrength, Bowling = HomeTeamBowlingStrength,
            Lost = WinnerTeamId > 0 && WinnerTeamId == AwayTeamId,
        }
        : new(AwayTeamId, AwayTeamName, AwayTeamClubLogoUrl, AwayTeamPerformance)
        {
            Overs = AwayTeamOvers, JerseyType = AwayTeamJerseyType, Players = AwayTeamPlayers,
            ManagerName = AwayTeamUserName, ManagerPicture = AwayTeamUserProfilePictureUrl,
            Batting = AwayTeamBattingStrength, Bowling = AwayTeamBowlingStrength,
            Lost = WinnerTeamId > 0 && WinnerTeamId == HomeTeamId,
        };

    /// <summary>A club's side and the one that it plays against.</summary>
    public (MatchSide Own, MatchSide Opponent) SidesOf(int teamId) => (Side(HomeTeamId == teamId), Side(HomeTeamId != teamId));

    /// <summary>How a match that is on stands for a club that plays it. Who hasn't batted yet has no score.</summary>
    public string ScoreFor(int teamId) => SidesOf(teamId) switch
    {
        ({ Performance: "" }, { Performance: "" }) => "It begins",
        ({ Performance: "" }, var opponent) => $"They have {opponent.Performance}",
        (var own, { Performance: "" }) => $"You have {own.Performance}",
        var (own, opponent) => $"{own.Performance} v {opponent.Performance}",
    };

    public bool IsOf(int teamId) => teamId > 0 && (HomeTeamId == teamId || AwayTeamId == teamId);
}
