/*
 * Checks how a countdown is worded and that it follows elapsed time, not the number of frames.
 * Screen.Step supplies the time, so nothing here really waits.
 */
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class CountDownTimerTests
{
    readonly Screen screen = new();

    /// <summary>
    /// The limit is 3 × 86,400 = 259,200 seconds; one second less is told in hours.
    /// </summary>
    [Theory]
    [InlineData(259_200, "3 days")]
    [InlineData(259_199, "71:59:59")]
    [InlineData(7_509, "2:05:09")]
    [InlineData(0, "0:00:00")]
    public void Tells_days_only_when_there_are_three(int seconds, string text) => Assert.Equal(text, new CountDownTimer(Letter.Figure).showCountDown(seconds));

    /// <summary>
    /// Hours and minutes from one minute up, 93,900 being 26 h 5 min, but minutes and seconds below
    /// that.
    /// </summary>
    [Theory]
    [InlineData(93_900, "26:05")]
    [InlineData(60, "0:01")]
    [InlineData(59, "00:59")]
    public void Is_short_in_the_top_bar(int seconds, string text) =>
        Assert.Equal(text, new CountDownTimer(Letter.Figure) { is_topbar_timer = true }.showCountDown(seconds));

    [Fact]
    public void Keeps_to_its_end_through_slow_frames_and_while_hidden()
    {
        int ended = 0;
        var timer = screen.Add(new CountDownTimer(Letter.Figure) { time_left = 100, timer_complete_callback = () => ended++ });
        // 50 × 0.7 = 35 seconds pass, leaving 65.
        for (int frame = 0; frame < 50; frame++) screen.Step(.7f);
        Assert.Equal("0:01:05", timer.Text);

        timer.Active = false;
        screen.Step(60);
        timer.Active = true;
        Assert.Equal("0:00:05", timer.Text);

        // Zero is displayed first; the callback follows in the next step.
        screen.Step(5.5f);
        Assert.Equal(("0:00:00", 0), (timer.Text, ended));
        screen.Step(1);
        Assert.Equal(1, ended);

        // A new time starts another countdown, which must also end only once.
        timer.time_left = 1;
        for (int frame = 0; frame < 5; frame++) screen.Step(1);
        Assert.Equal(2, ended);
    }
}
