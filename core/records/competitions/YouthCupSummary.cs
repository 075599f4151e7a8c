using System.Text.Json.Serialization;

namespace Vantrel.Core;

public sealed class YouthCupData : ApiResponse
{
    [JsonPropertyName("registration_allowed")] public bool CanChooseSquad;
    public YouthCupSummary YouthCup = new();
    public List<CupStage> Stages = [];

    /// <summary>The ID is below 1 if no match is planned.</summary>
    [JsonPropertyName("currently_playing_match")] public Match NextMatch = new() { Id = -1 };
    [JsonPropertyName("current_round")] public string NextMatchRound = "";
    [JsonPropertyName("reason")] public string WhyNoMatch = "";

    /// <summary>Seconds until the event that <see cref="WhyNoMatch"/> announces, or 0 if there is none.</summary>
    public int TimeLeft;

    /// <summary>Whether the manager can register a squad for the next cup.</summary>
    public bool CanRegister;
    [JsonPropertyName("prize")] public int WinnerPrize;

    /// <summary>The club's result in the last cup that it played, or empty if it has never taken part.</summary>
    [JsonPropertyName("last_time")] public string LastResult = "";
}

public sealed class YouthCupGroupsData : ApiResponse
{
    /// <summary>-1 if the manager's team is in no group.</summary>
    public int UserCupGroupId = -1;
    public string UserCupGroupName = "";
    public List<YouthCupGroup> Groups = [];

    /// <summary>The number of groups in the whole cup. <see cref="Groups"/> may contain only some of them.</summary>
    [JsonPropertyName("total")] public int GroupCount;
}

public sealed class YouthCupGroup
{
    public int Id;
    public string Name = "";
    public int TopTeam1Id, TopTeam2Id;
    public string TopTeam1Name = "", TopTeam2Name = "";
    [JsonPropertyName("group_statuses")] public List<YouthCupStanding> Table = [];
}

public sealed class YouthCupStanding
{
    public int Position, TeamId;
    public string TeamName = "";
    public int Points;
    [JsonPropertyName("run_rate")] public double NetRunRate;
}

public sealed class YouthCupGroupPage : ApiResponse
{
    public YouthCupGroup Group = new();
    public List<Match> Matches = [];
    public List<PlayerFiguresRow> MostRuns = [], MostWickets = [];
}

public sealed class YouthCupRoundData : ApiResponse
{
    public string StartTime = "";
    public List<Match> Matches = [];
}

/// <summary>The matches whose winners managers can predict.</summary>
public sealed class PredictionsData : ApiResponse
{
    public int ActivePollId;
    [JsonPropertyName("question_arr")] public List<PredictionQuestion> Questions = [];
    [JsonPropertyName("deadline")] public string DeadlineText = "";

    /// <summary>Seconds until the deadline.</summary>
    public int TimeLeft;
}

public sealed class PredictionQuestion
{
    public int Id, MatchId;
    public string MatchTitle = "";

    /// <summary>The possible predictions: a win for either team and, in some matches, a tie.</summary>
    [JsonPropertyName("allowed_answer_options")] public List<PredictionOption> Options = [];
    [JsonPropertyName("already_submitted_answer")] public string SubmittedAnswer = "";
    public string SelectedAnswer = "";
}

public sealed class PredictionOption
{
    public string TeamId = "", TeamName = "";
    [JsonPropertyName("team_logo")] public string TeamLogoUrl = "";
}

public sealed class PredictionLeaderboardData : ApiResponse
{
    [JsonPropertyName("leaderboard")] public List<User> Leaders = [];
    [JsonPropertyName("members_close")] public List<User> Neighbours = [];

    /// <summary>The number of correct predictions made by each of the <see cref="Leaders"/>.</summary>
    [JsonPropertyName("points")] public List<int> LeaderPoints = [];

    /// <summary>The number of correct predictions made by each of the <see cref="Neighbours"/>.</summary>
    [JsonPropertyName("points_close")] public List<int> NeighbourPoints = [];
    public int UserRank;
}

/// <summary>The best eleven players of one stage of the cup.</summary>
public sealed class YouthCupAllStarTeamData : ApiResponse
{
    public List<AllStarPlayer> Players = [];
}
