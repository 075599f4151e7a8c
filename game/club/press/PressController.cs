namespace Vantrel.Game;

/// <summary>The press office, where members choose their club's shirt and publish press releases. Others are led to the member features.</summary>
[Page("PublicRelationsOfficePage", "Press office", Icon.Newspaper)]
public sealed record ToPressOffice : Route
{
    protected internal override Route For(GameManager game) => game.Manager.IsMember ? this : new ToMemberFeatures(4, "jersey_color");
}

public sealed class PressController : BaseController<PressView, ToPressOffice>
{
    protected override void Start()
    {
        View.Stage.Logo.Pressed = () => Game.Dialogs.ShowToast("Coming Soon!");
        Wire(View.SaveButton, () => Run(Wear));
        Wire(View.WriteButton, Write);
        Look();
        Follow(Rooms.OfManager(Game.Manager.UserId), ReadPapers);
    }

    void Look() => Load(View, ApiHelper.MarketingDepartmentActivity(), View.Show);

    void ReadPapers() => Load(View.Papers, ApiHelper.PressReleaseActivity(Game.Manager.ClubId), data =>
        View.Show(data.PressReleasesList, Game.Manager.TeamName, release => Game.Open(new ToPressRelease(release.Id))));

    async Task Wear()
    {
        if (await Request(ApiHelper.SaveJerseyType(View.Shirts.Chosen)) == null) return;
        Game.Dialogs.ShowToast("Changes Saved.");
        Look();
    }

    void Write()
    {
        var writing = new PressWriteView(Game.Manager.TeamName);
        KeepUnsent(writing.Headline, "press_headline", writing);
        KeepUnsent(writing.Story, "press_story", writing);
        writing.SubmitButton.Pressed = () => Run(() => Publish(writing));
        Show(writing);
    }

    async Task Publish(PressWriteView writing)
    {
        const string Incomplete = "Please fill in values";
        if (IsMissing(writing.Headline, Incomplete) || IsMissing(writing.Story, Incomplete)) return;
        var story = ApiHelper.NewPressRelease(writing.Headline.Text, writing.Story.Text);
        if (await Request(story, loading: "Publishing..") is not { } answer) return;
        (writing.Headline.Text, writing.Story.Text) = ("", "");
        writing.Leave();
        Game.Dialogs.ShowToast(answer);
        ReadPapers();
    }
}
