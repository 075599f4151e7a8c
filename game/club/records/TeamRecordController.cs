namespace Vantrel.Game;

public sealed class TeamRecordController : BaseController<RecordsView, ToTeamRecord>
{
    const int Best = 5;

    int ClubId => Args.TeamId > 0 ? Args.TeamId : Game.Manager.ClubId;

    string ClubName => Args.TeamName != "" ? Args.TeamName : Game.Manager.TeamName;

    protected override void Start()
    {
        Wire(View.ShareButton, () => Game.Images.ShareScreenshot("Team Record", ""), "TEAM_RECORDS_SHARE_CLICKED");
        View.Period.Changed += _ => Look();
        if (ClubId == Game.Manager.ClubId) Follow(Rooms.OfManager(Game.Manager.UserId), Look);
        else Look();
    }

    void Look() => Load(View, ApiHelper.GetTeamRecord(ClubId, "", Best, hasSelectedAllTime: View.Period.Chosen == 0), data => View.Show(data, ShowRecord));

    void ShowRecord(RecordKind kind, IReadOnlyList<RecordEntry> best)
    {
        var record = Show(new RecordView(kind, best, View.Wall.Shirt));
        Wire(record.ShareButton, () => Game.Images.ShareScreenshot($"{ClubName} Team's Record", kind.Label),
            $"TEAM_RECORDS_POPUP_{kind.Label.ToUpperInvariant()}_SHARE_CLICKED");
    }
}
