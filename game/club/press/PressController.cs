namespace Vantrel.Game;

/// <summary>
/// The press office, where members choose their club's shirt and publish press releases. Other managers see the page
/// about member features instead.
/// </summary>
[Page("PublicRelationsOfficePage", "Press office", Icon.Newspaper)]
public sealed record ToPressOffice : Route
{
    protected internal override Route Resolve(GameManager game) =>
        game.Manager.IsMember ? this : new ToMemberFeatures(4, "jersey_color");
}

public sealed class PressController : BaseController<PressView, ToPressOffice>
{
    protected override void OnStart()
    {
        View.Stage.Logo.Pressed = () => Game.Dialogs.ShowToast("Coming soon!");
        Wire(View.SaveButton, () => Run(SaveShirt));
        Wire(View.WriteButton, Write);
        Refresh();
        Subscribe(Rooms.OfManager(Game.Manager.UserId), LoadReleases);
    }

    void Refresh() => Load(View, ApiHelper.GetClubDesign(), View.Show);

    void LoadReleases() =>
        Load(View.Releases, ApiHelper.GetPressReleases(Game.Manager.ClubId), data =>
            View.Show(data.PressReleasesList, Game.Manager.TeamName, release =>
                Game.OpenPopup(new ToPressRelease(release.Id))
            )
        );

    async Task SaveShirt()
    {
        if (await Request(ApiHelper.SaveShirtType(View.ShirtPicker.SelectedIndex)) == null)
            return;
        Game.Dialogs.ShowToast("Changes saved.");
        Refresh();
    }

    void Write()
    {
        var writing = new PressWriteView(Game.Manager.TeamName);
        PersistDraft(writing.Headline, "press_headline", writing);
        PersistDraft(writing.Story, "press_story", writing);
        writing.SubmitButton.Pressed = () => Run(() => Publish(writing));
        Show(writing);
    }

    async Task Publish(PressWriteView writing)
    {
        const string Incomplete = "Please fill this in";
        if (WarnIfEmpty(writing.Headline, Incomplete) || WarnIfEmpty(writing.Story, Incomplete))
            return;
        var story = ApiHelper.CreatePressRelease(writing.Headline.Text, writing.Story.Text);
        if (await Request(story, loading: "Publishing..") is not { } answer)
            return;
        writing.Headline.Text = "";
        writing.Story.Text = "";
        writing.ClosePopup();
        Game.Dialogs.ShowToast(answer);
        LoadReleases();
    }
}
