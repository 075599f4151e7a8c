namespace Vantrel.Game;

/// <summary>How a member's club shows itself.</summary>
[Page("PublicRelationsOfficePage", "Press office", Icon.Newspaper)]
public sealed record ToPressOffice : Way
{
    protected internal override Way For(GameManager game) => game.Manager.IsMember ? this : new ToMemberFeatures(4, "jersey_color");
}

public sealed class PressController : BaseController<PressView, ToPressOffice>
{
    /// <summary>What is written stays until it is published, also when the sheet is put away.</summary>
    PressWriteView? writing;

    string Club => Game.Manager.TeamName;

    protected override void Start()
    {
        View.Stage.Logo.Pressed = () => Game.Dialogs.ShowToast("Coming Soon!");
        Wire(View.SaveButton, () => Run(Wear));
        Wire(View.WriteButton, Write);
        Look();
        Follow(Rooms.OfManager(Game.Manager.UserId), ReadPapers);
    }

    void Look() => Load(View, ApiHelper.MarketingDepartmentActivity(), data => View.Show(data, Club));

    void ReadPapers() => Load(View.Papers, ApiHelper.PressReleaseActivity(Game.Manager.ClubId), data =>
        View.Show(data.PressReleasesList, release => Game.Open(new ToPressRelease(release.Id))));

    async Task Wear()
    {
        if (await Request(ApiHelper.SaveJerseyType(View.Shirts.Chosen)) == null) return;
        Game.Dialogs.ShowToast("Changes Saved.");
        Look();
    }

    void Write()
    {
        var draft = writing;
        writing = new(Club);
        if (draft != null) (writing.Headline.Text, writing.Story.Text) = (draft.Headline.Text, draft.Story.Text);
        Show(writing);
        writing.SubmitButton.Pressed = () => Run(Publish);
    }

    async Task Publish()
    {
        const string Incomplete = "Please fill in values";
        if (IsMissing(writing!.Headline, Incomplete) || IsMissing(writing.Story, Incomplete)) return;
        if (await Request(ApiHelper.NewPressRelease(writing.Headline.Text, writing.Story.Text)) is not { } answer) return;
        writing.Leave();
        writing = null;
        Game.Dialogs.ShowToast(answer);
        ReadPapers();
    }
}
