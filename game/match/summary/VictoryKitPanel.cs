/*
 * Shows a match's victory kit beside a text and, while it can still be claimed, a countdown and a
 * button. The constructor decides once between these two looks. Open only plays the animation, so
 * claiming the kit is up to whoever handles OpenButton.
 */
namespace Vantrel.Game;

/// <summary>The kit that a won league match brings: what has become of it, or the way to open it in time.</summary>
sealed class VictoryKitPanel : Panel
{
    const float Lost = .4f, Opening = .7f;

    readonly Drawn kit;
    /// <summary>
    /// How far the kit is open, from 0 to 1. The drawing lambda reads it at every paint, so a
    /// change shows only after Invalidate.
    /// </summary>
    float open;

    public VictoryKitPanel(MatchSummeryData summary)
    {
        // All four conditions must hold; with 0 seconds left, the kit counts as expired.
        bool waits = summary is { is_match_winner: true, has_redeemed_chest_already: false, can_redeem_chest: true, time_left_to_redeem_chest: > 0 };
        kit = new((canvas, r) => RewardKit.Draw(canvas, r.MidX, r.MidY + 4, 96, Tier.Gold, open)) { Width = 84, Height = 76, Alpha = waits ? 1 : Lost };
        // The first match wins, so a match without a winner must be tested before the lost one.
        string state = summary switch
        {
            { match.winner_team_id: Match.NoTeam } => "Only a win brings one",
            { is_match_winner: false } => "Match Lost!",
            { has_redeemed_chest_already: true } => "Kit Claimed!",
            _ => "Kit Expired!",
        };
        var time = new CountDownTimer(Letter.Note.In(Palette.Text)) { time_left = summary.time_left_to_redeem_chest };
        OpenButton.Active = waits;
        Add(new Row
        {
            Gap = Space.Medium,
            Children =
            [
                kit,
                new Column
                {
                    Grow = 1,
                    Children =
                    [
                        new Label("Victory kit", Letter.Name),
                        waits ? new Row { Gap = Space.Tiny, Children = [new Label("Still yours for", Letter.Note), time] } : new Label(state, Letter.Note),
                    ],
                },
                OpenButton,
            ],
        });
    }

    public Button OpenButton { get; } = new("Open") { Small = true, Icon = Icon.Gift };

    public Tween Open() => this.Change("Open", 0, 1, Opening, part =>
    {
        open = part;
        kit.Invalidate();
        Invalidate();
    });
}
