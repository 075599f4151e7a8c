namespace Vantrel.Game;

public sealed class ClubHistoryController : BaseController<ClubHistoryView, ToClubHistory>
{
    protected override void OnStart() => Subscribe(Rooms.OfManager(Game.Manager.UserId), Refresh);

    void Refresh() => Load(View, ApiHelper.GetRecordsHistory(Game.Manager.ClubId), data =>
        {
            var all = data.TeamRecords;
            View.Show(data.Seasons, all.HighestAccountBalance);
            View.Players.Show(
                [
                    (RecordKind.Matches, Of(all.MostMatches)),
                    (RecordKind.MatchesAsCaptain, Of(all.MostMatchesAsCaptain)),
                    (RecordKind.PlayerOfTheMatch, Of(all.MostPlayerOfTheMatchAwards)),
                    (RecordKind.Runs, Of(all.MostRuns)),
                    (RecordKind.Wickets, Of(all.MostWickets)),
                    (RecordKind.FastestFifty, Of(all.FastestFifties)),
                    (RecordKind.FastestHundred, Of(all.FastestHundreds)),
                ],
                ShowRecord
            );
            View.Matches.Show(
                [
                    (RecordKind.HighestScore, Of(all.HighestScores)),
                    (RecordKind.Attendance, Of(all.TopAttendances)),
                    (RecordKind.WinByRuns, Of(all.TopRunMarginWins)),
                    (RecordKind.WinByBalls, Of(all.TopBallMarginWins)),
                ],
                ShowRecord
            );
        });

    static IReadOnlyList<RecordEntry> Of(List<AllTimeRecord> records) => [.. records.Select(RecordEntry.Of)];

    void ShowRecord(RecordKind kind, IReadOnlyList<RecordEntry> best) =>
        Show(new RecordView(kind, best)).ShareButton.Active = false;
}
