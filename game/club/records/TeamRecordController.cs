namespace Vantrel.Game;

public sealed class TeamRecordController : BaseController<RecordsView, ToTeamRecord>
{
    const int Best = 5;

    int ClubId => Given.TeamId > 0 ? Given.TeamId : Game.Manager.ClubId;

    protected override void Start()
    {
        View.ShareButton.Active = false;
        View.Period.Changed += period => Show(isOfAllTime: period == 0);
        Show(isOfAllTime: true);
    }

    void Show(bool isOfAllTime) => Load(
        View, ApiHelper.GetTeamRecord(ClubId, "", Best, isOfAllTime), data => View.Show(data.TeamRecords, (kind, best) => this.Look(kind, best)));

    void Look(RecordKind kind, IReadOnlyList<RecordEntry> best) => Show(new RecordView(kind, best)).ShareButton.Active = false;
}
