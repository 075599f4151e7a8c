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
            ManagerName = HomeTeamUserName,
            Batting = HomeTeamBattingStrength, Bowling = HomeTeamBowlingStrength,
            Lost = WinnerTeamId > 0 && WinnerTeamId == AwayTeamId,
        }
        : new(AwayTeamId, AwayTeamName, AwayTeamClubLogoUrl, AwayTeamPerformance)
        {
            Overs = AwayTeamOvers, JerseyType = AwayTeamJerseyType, Players = AwayTeamPlayers,
            ManagerName = AwayTeamUserName,
            Batting = AwayTeamBattingStrength, Bowling = AwayTeamBowlingStrength,
            Lost = WinnerTeamId > 0 && WinnerTeamId == HomeTeamId,
        };

    /// <summary>How it stands for a club: "73/4 v 158/6", or what the only side to have batted has made.</summary>
    public string StandingFor(int teamId)
    {
        var (own, other) = SidesOf(teamId);
        return (own.Performance, other.Performance) switch
        {
            ("", "") => "Just begun", ("", var theirs) => $"They are {theirs}", (var ours, "") => $"We are {ours}", var (ours, theirs) => $"{ours} v {theirs}",
        };
    }

    /// <summary>A club's side and the one that it plays against.</summary>
    public (MatchSide Own, MatchSide Opponent) SidesOf(int teamId) => (Side(HomeTeamId == teamId), Side(HomeTeamId != teamId));

    public bool IsOf(int teamId) => teamId > 0 && (HomeTeamId == teamId || AwayTeamId == teamId);
}
