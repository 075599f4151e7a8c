/*
 * Celebrates a finished task with a popup, and follows up with advice if a preparation has earned
 * Glintcoins. The popup lays out a tick, the task's message and the reward tiles, and animates the
 * tick and the tiles when it starts. The tick draws itself anew as its Drawn value grows from 0 to
 * 1.
 */
namespace Vantrel.Game;

/// <summary>A task of the manager's is done, and has paid.</summary>
sealed class TaskDoneNews : News
{
    protected override string[] Types => [NewsKind.StepsDone, NewsKind.EventDone, NewsKind.Prepared];

    public override async Task Tell(UniversalPopupController desk, UniversalPopup popup)
    {
        await desk.Show(new TaskDonePopup(popup), Sounds.CardGood);
        // Runs only once the awaited popup is done, so the advice doesn't compete with it. A
        // preparation that paid 0 Glintcoins gets none.
        if (popup.Type == NewsKind.Prepared && popup.CreditsToBeGivenAfterCompletion > 0)
            desk.Game.Dialogs.Advise(Earned(popup.CreditsToBeGivenAfterCompletion));
    }

    static Advice Earned(int glintcoins) => new("seen_prep_credits_gain_vessi",
        $"Congratulations, you've earned {Quantity.Of(glintcoins, "Glintcoin")}! Check them out on the Glintcoins Page!", "Okay")
        { Log = "HIGHLIGHT_CREDITS_GAIN_BY_PREP_BAR_VESSI_DISMISSED" };
}

/// <summary>A tick in the light, what was done, and what it has brought.</summary>
sealed class TaskDonePopup(UniversalPopup task) : Celebration("Well done!", "Great!", Icon.ThumbUp)
{
    readonly Tick tick = new() { Grow = 1 };
    /// <summary>
    /// Kept in a field because Parts lays out the same tiles that OnStart animates.
    /// </summary>
    readonly RewardTile[] rewards = RewardTile.For(0, task.Mrp, task.CreditsToBeGivenAfterCompletion);

    protected override Node Centerpiece => tick;

    protected override Node[] Parts() => [tick, new Paragraph(task.Message, Letter.Title) { Align = .5f, Lines = 3 }, RewardTile.Line(rewards)];

    protected override void OnStart()
    {
        base.OnStart();
        SpringUp(tick, .2f);
        tick.Change("Drawn", 0, 1, .5f, part => tick.Drawn = part, delay: .5f);
        foreach (var reward in rewards) SpringUp(reward, 1);
    }

    sealed class Tick : Node
    {
        const float Size = 130;

        /// <summary>
        /// Invalidates on each change, since Draw reads this value to decide how much of the check
        /// mark is visible.
        /// </summary>
        public float Drawn { get; set { field = value; Invalidate(); } }

        protected override void Draw(SKCanvas canvas)
        {
            float x = W / 2, y = H / 2;
            canvas.Disc(x, y, Size, Fill.Down(Palette.LimeLight, Palette.Lime, Palette.Green));
            canvas.Circle(x, y, Size, SKColors.White.Faint(.8f), 8);
            canvas.Save();
            // Reveals the check mark from left to right: at Drawn = .5 the clip is 130 wide and
            // ends at the centre. Restore lifts it again.
            canvas.ClipRect(SKRect.Create(x - Size, y - Size, 2 * Size * Drawn, 2 * Size));
            canvas.Icon(Icon.CheckBold, x, y, 180, SKColors.White);
            canvas.Restore();
        }
    }
}
