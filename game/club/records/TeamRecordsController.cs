/*
 * Shows the history and records of the manager's club. Look requests them and fills the view,
 * first with the managers' details and the highest balance, then with the records of players and
 * of matches. Of prepares each list, and the same entries go on to ShowRecord when a record is
 * pressed.
 */
namespace Vantrel.Game;

public sealed class TeamRecordsController : BaseController<ClubHistoryView, ToTeamRecords>
{
    protected override void Start() => Follow(Rooms.OfManager(Game.Manager.UserId), Look);

    /// <summary>
    /// The request takes the club's ID from the manager, not from the route.
    /// </summary>
    void Look() => Load(View, ApiHelper.GetTeamRecords(Game.Manager.ClubId), data =>
    {
        var all = data.TeamRecords;
        View.Show(data.ManagerRecordDetails, all.HighestAccountBalance);
        View.Players.Show(
        [
            (RecordKind.Matches, Of(all.MostMatches)), (RecordKind.Captain, Of(all.MostCaptains)), (RecordKind.BestPlayer, Of(all.MostMom)),
            (RecordKind.Runs, Of(all.MostRuns)), (RecordKind.Wickets, Of(all.MostWickets)),
            (RecordKind.Fifty, Of(all.FastestFifties)), (RecordKind.Hundred, Of(all.FastestHundreds)),
        ], ShowRecord);
        View.Matches.Show(
        [
            (RecordKind.Score, Of(all.HighestScores)), (RecordKind.Attendance, Of(all.TopAttendances)),
            (RecordKind.ByRuns, Of(all.TopRunMarginWins)), (RecordKind.ByBalls, Of(all.TopOverMarginWins)),
        ], ShowRecord);
    });

    /// <summary>
    /// Converts entry by entry and keeps their order, so the ranking is the one in the answer.
    /// </summary>
    static IReadOnlyList<RecordEntry> Of(List<TeamRecordsRecord> records) => [.. records.Select(RecordEntry.Of)];

    void ShowRecord(RecordKind kind, IReadOnlyList<RecordEntry> best) => Show(new RecordView(kind, best)).ShareButton.Active = false;
}
