namespace Vantrel.Core;

/// <summary>One of the two teams in a match, with the same properties whether it plays at home or away.</summary>
/// <param name="RawScore">The team's score: "148/6". Empty until the team has batted, and while the score is
/// hidden.</param>
public sealed record MatchSide(int TeamId, string Name, string Logo, string RawScore = "")
{
    /// <summary>The <see cref="RawScore"/>, or "-/-" if it is empty.</summary>
    public string Score => RawScore == "" ? "-/-" : RawScore;

    public string Overs { get; init; } = "";

    /// <summary>The score with the overs that it took: "148/6 (19.2)".</summary>
    public string ScoreWithOvers => Overs == "" ? RawScore : $"{RawScore} ({Overs})";

    public string ShirtType { get; init; } = "";
    public string ManagerName { get; init; } = "";
    public string ManagerPicture { get; init; } = "";
    public float Batting { get; init; }
    public float Bowling { get; init; }
    public IReadOnlyList<Player> Players { get; init; } = [];

    public bool HasLost { get; init; }
}

partial class Match
{
    public MatchSide GetSide(bool home)
    {
        if (home)
            return new(HomeTeamId, HomeTeamName, HomeTeamClubLogoUrl, HomeTeamScore)
            {
                Overs = HomeTeamOvers,
                ShirtType = HomeTeamShirtType,
                Players = HomeTeamPlayers,
                ManagerName = HomeManagerName,
                ManagerPicture = HomeManagerPicture,
                Batting = HomeTeamBattingStrength,
                Bowling = HomeTeamBowlingStrength,
                HasLost = WinnerTeamId > 0 && WinnerTeamId == AwayTeamId,
            };
        return new(AwayTeamId, AwayTeamName, AwayTeamClubLogoUrl, AwayTeamScore)
        {
            Overs = AwayTeamOvers,
            ShirtType = AwayTeamShirtType,
            Players = AwayTeamPlayers,
            ManagerName = AwayManagerName,
            ManagerPicture = AwayManagerPicture,
            Batting = AwayTeamBattingStrength,
            Bowling = AwayTeamBowlingStrength,
            HasLost = WinnerTeamId > 0 && WinnerTeamId == HomeTeamId,
        };
    }

    /// <summary>A club's team and its opponent.</summary>
    public (MatchSide Own, MatchSide Opponent) SidesOf(int teamId) =>
        (GetSide(HomeTeamId == teamId), GetSide(HomeTeamId != teamId));

    /// <summary>The score of a live match in words, for the manager of one of its clubs: "They have 148/6".</summary>
    public string ScoreFor(int teamId)
    {
        var (own, opponent) = SidesOf(teamId);
        return (own.RawScore, opponent.RawScore) switch
        {
            ("", "") => "Under way",
            ("", var theirScore) => $"They have {theirScore}",
            (var ownScore, "") => $"You have {ownScore}",
            var (ownScore, theirScore) => $"{ownScore} v {theirScore}",
        };
    }

    public bool Involves(int teamId) => teamId > 0 && (HomeTeamId == teamId || AwayTeamId == teamId);
}
