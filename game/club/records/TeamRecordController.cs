/*
 * Shows a club's records for the selected period and lets the manager share them. The route's
 * arguments decide whose records these are, with the manager's own club as the default. A change
 * of period requests the records again.
 */
namespace Vantrel.Game;

public sealed class TeamRecordController : BaseController<RecordsView, ToClubRecords>
{
    const int MaxEntries = 5;

    /// <summary>
    /// An ID of 0 or less means the manager's own club.
    /// </summary>
    int ClubId => Args.TeamId > 0 ? Args.TeamId : Game.Manager.ClubId;

    string ClubName => Args.TeamName != "" ? Args.TeamName : Game.Manager.TeamName;

    protected override void OnStart()
    {
        Wire(View.ShareButton, () => Game.Images.ShareScreenshot("Team Record", ""), "TEAM_RECORDS_SHARE_CLICKED");
        View.Period.Changed += _ => Refresh();
        // Compares IDs rather than checking for a missing argument, so the own club is also
        // recognized if the route names it.
        if (ClubId == Game.Manager.ClubId)
            Subscribe(Rooms.OfManager(Game.Manager.UserId), Refresh);
        else
            Refresh();
    }

    /// <summary>
    /// The first option of the period picker must remain "all time", since index 0 is what requests
    /// it.
    /// </summary>
    void Refresh() =>
        Load(
            View,
            ApiHelper.GetClubRecords(ClubId, "", MaxEntries, hasSelectedAllTime: View.Period.SelectedIndex == 0),
            data => View.Show(data, ShowRecord)
        );

    void ShowRecord(RecordKind kind, IReadOnlyList<RecordEntry> best)
    {
        var record = Show(new RecordView(kind, best, View.Records.Shirt));
        Wire(
            record.ShareButton,
            () => Game.Images.ShareScreenshot($"{ClubName} Team's Record", kind.Label),
            $"TEAM_RECORDS_POPUP_{kind.Label.ToUpperInvariant()}_SHARE_CLICKED"
        );
    }
}
