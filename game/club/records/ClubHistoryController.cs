/*
 * Shows the seasons of the manager's club along with its all-time records. Refresh requests them
 * for the club's ID, and Show spreads the answer over the view: seasons and highest balance first,
 * then the players' records and the matches' records. Entries converts each list for display, and
 * pressing a record passes its kind and entries to ShowRecord.
 */
namespace Vantrel.Game;

public sealed class ClubHistoryController : BaseController<ClubHistoryView, ToClubHistory>
{
    protected override void OnStart() => Subscribe(Rooms.OfManager(Game.Manager.UserId), Refresh);

    void Refresh() => Load(View, ApiHelper.GetRecordsHistory(Game.Manager.ClubId), Show);

    /// <summary>
    /// Each kind must be paired with the list that belongs to it, because the popup receives both
    /// just as they are paired here.
    /// </summary>
    void Show(AllTimeRecordsPage data)
    {
        var records = data.TeamRecords;
        View.Show(data.Seasons, records.HighestAccountBalance);
        View.Players.Show(
            [
                (RecordKind.Matches, Entries(records.MostMatches)),
                (RecordKind.MatchesAsCaptain, Entries(records.MostMatchesAsCaptain)),
                (RecordKind.PlayerOfTheMatch, Entries(records.MostPlayerOfTheMatchAwards)),
                (RecordKind.Runs, Entries(records.MostRuns)),
                (RecordKind.Wickets, Entries(records.MostWickets)),
                (RecordKind.FastestFifty, Entries(records.FastestFifties)),
                (RecordKind.FastestHundred, Entries(records.FastestHundreds)),
            ],
            ShowRecord
        );
        View.Matches.Show(
            [
                (RecordKind.HighestScore, Entries(records.HighestScores)),
                (RecordKind.Attendance, Entries(records.TopAttendances)),
                (RecordKind.WinByRuns, Entries(records.TopRunMarginWins)),
                (RecordKind.WinByBalls, Entries(records.TopBallMarginWins)),
            ],
            ShowRecord
        );
    }

    /// <summary>
    /// Keeps the order of the answer without sorting or shortening it. An empty list gives an empty
    /// list.
    /// </summary>
    static IReadOnlyList<RecordEntry> Entries(List<AllTimeRecord> records) => [.. records.Select(RecordEntry.Of)];

    void ShowRecord(RecordKind kind, IReadOnlyList<RecordEntry> best)
    {
        var popup = Show(new RecordView(kind, best));
        // The popup's share button gets no action on this page, so it's switched off.
        popup.ShareButton.Active = false;
    }
}
