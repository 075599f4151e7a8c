namespace Vantrel.Game;

/// <summary>Tells the manager that a player has retired while they were away.</summary>
sealed class RetirementNews : News
{
    protected override string[] Types => [NewsKind.Retired];

    public override Worth Worth => Worth.Feat;

    public override StoryLine InAStory(UniversalPopup popup) => new(Icon.AccountMultiple, Palette.Orange, popup.Message, "farewell");

    public override async Task Tell(UniversalPopupController desk, UniversalPopup popup)
    {
        var view = new AnnouncementView("Farewell!", popup.Message, AnnouncementView.Sign(Icon.AccountMultiple, Palette.Orange), "Our squad", later: "OK");
        await desk.Show(view);
        if (view.Goes) desk.Game.Go(new ToPlayers());
    }
}
