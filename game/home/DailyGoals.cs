/*
 * Shows the day's five-over goal on home: a text, a row of win steps with the reward beside it,
 * the play button and a countdown, over a ground with a batsman. The constructor builds the tree
 * once, and Show fills it from each document. Show leaves pays_card and, through Dress, player for
 * the drawing callbacks, which read them only when they draw, so a change to either needs
 * Invalidate on the node concerned.
 */
namespace Vantrel.Game;

/// <summary>The one thing to play now: the largest picture and the only lime button. The day's wins lead to a reward.</summary>
public sealed class DailyGoals : Touchable
{
    readonly Label goal = new("", Letter.Note.In(Palette.Text));
    readonly Steps steps = new(0, 0) { Grow = 1, Height = 42 };
    readonly Drawn reward;
    readonly Row way;
    readonly CountDownTimer timer = new(Letter.SmallFigure.Sized(21).Counting) { show_days_format = false };
    readonly Row reset;
    readonly GroundPanel panel;
    bool pays_card;
    PlayerLook player = Jersey.Kits[0].Figure();

    public DailyGoals()
    {
        Corner = Space.Corner;
        reward = new(DrawReward) { Width = 48, Height = 48 };
        way = new Row { Width = 256, Gap = Space.Small, Children = [steps, reward] };
        reset = new Row
        {
            Anchor = new(1, 0), Shift = new(-Space.Medium, Space.Medium), Gap = Space.Tiny,
            Children = [new Symbol(Icon.ClockOutline, Palette.Quiet, 24), timer],
        };
        panel = new GroundPanel
        {
            Shade = .75f,
            Height = 256,
            Padding = new Inset(Space.Medium + 4, Space.Medium),
            Scene = (canvas, r) =>
            {
                Equipment.Stumps(canvas, 398, r.Bottom - 26, 98);
                Cricketer.Batsman(canvas, 488, r.Bottom - 22, 222, player, Pose.CoverDrive);
            },
            Children =
            [
                new Column
                {
                    Width = 380,
                    Gap = Space.Tiny,
                    Children = [new Label("5-over match", Letter.BigTitle) { Shadow = true }, goal, way, PlayNow],
                },
            ],
        };
        Add(panel);
        Add(reset);
    }

    public Button PlayNow { get; } = new("Play now") { Name = nameof(PlayNow), Icon = Icon.Play, Width = 290 };

    public void Show(DashboardData data)
    {
        // Wins beyond the limit don't count: 4 wins of 3 give won = 3, so the text never asks for
        // a negative number.
        int of = data.f5_daily_win_limit, won = Math.Min(data.total_f5_matches_won_today, of);
        // a win that the manager has seen coming is ticked before his eyes
        if (steps.Of == 0) steps.Done = won;
        else if (steps.Done != won) steps.GoTo(won);
        // Set only after the comparison above, where an Of of 0 means that no goal has been shown
        // yet. Set earlier, it would make the first wins go through GoTo as well.
        steps.Of = of;
        way.Active = of > 0;
        // The limit of 0 is tested first, because won == of holds there too. With a limit of 3, no
        // wins give "Win 3 for today's bonus" and one win gives "Win 2 more for today's bonus".
        goal.Text = of == 0 ? "Five overs a side, with you as captain" : won == of ? "Today's goal is reached. Well played!" : $"Win {of - won} {(won == 0 ? "" : "more ")}for today's bonus";
        pays_card = data.f5_daily_win_reward_type == "pcc";
        reward.Invalidate();
        timer.Show(data.f5_daily_win_timer_should_show ? data.f5_daily_win_timer_reset_in : 0);
        // Follows the timer's own state, so it has to come after timer.Show.
        reset.Active = timer.Active;
        Dress(data);
    }

    /// <summary>The batsman wears the shirt of the club.</summary>
    void Dress(DashboardData data)
    {
        var match = data.currently_playing_match;
        // Any match whose home id isn't the club's counts as an away match.
        string jersey = match.home_team_id == data.team.id ? match.home_team_jersey_type : match.away_team_jersey_type;
        var dressed = Jersey.Of(jersey).Figure();
        if (dressed == player) return;
        player = dressed;
        panel.Invalidate();
    }

    void DrawReward(SKCanvas canvas, SKRect r)
    {
        if (pays_card) CoachCard.Draw(canvas, r.MidX, r.MidY, r.Height, 4, "");
        else RewardKit.Draw(canvas, r.MidX, r.MidY, r.Height, Tier.Gold);
    }
}
