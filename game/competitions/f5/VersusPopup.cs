/*
 * Stacks the two teams with "VS" between them and slides them in from opposite sides. The
 * constructor builds a Side for each team, Build places them in the column, and OnStart animates
 * those same objects, which is why they are kept in fields.
 */
namespace Vantrel.Game;

/// <summary>Two teams meet, while their match is being prepared.</summary>
sealed class VersusPopup : PopupView
{
    /// <summary>Seconds for which they are seen at least.</summary>
    public const double Meeting = .9;

    const float Away = 420, Coming = .35f;

    readonly Side own, opponent;

    public VersusPopup(Team own, Team opponent)
    {
        (Dismissed, Shade) = (null, Palette.Night.Faint(.94f));
        (this.own, this.opponent) = (new(own), new(opponent));
    }

    protected override Node Build() => new Column
    {
        Gap = Space.Medium,
        Width = Screen.PageWidth,
        Children = [own, new ShinyText("VS", Letter.Shout, Fill.Down(Palette.LimeLight, Palette.Lime, Palette.LimeDeep), Palette.Night), opponent],
    };

    protected override void OnStart()
    {
        base.OnStart();
        (own.Offset, opponent.Offset) = (new(-Away, 0), new(Away, 0));
        // Both sides have just been put 420 out of place, so moving to the default offset brings
        // them home. The slide takes .35, well within the .9 of Meeting.
        own.MoveTo(default, Coming, Ease.Back);
        opponent.MoveTo(default, Coming, Ease.Back);
    }

    sealed class Side : Column
    {
        public Side(Team team)
        {
            (Gap, Cross) = (Space.Small, Cross.Center);
            Add(new Picture(team.user.club_logo_url, 200) { Otherwise = "logo_11" });
            Add(new Label(team.name, Letter.BigTitle) { Shadow = true });
            Add(new Label($"Rating {AppHelper.formatNumber(team.ranking_points)}", Letter.Note));
        }
    }
}
