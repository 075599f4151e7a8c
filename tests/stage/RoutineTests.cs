/*
 * Checks async routines that are run by a screen or by a node and go on when the screen is
 * stepped. The tests log what a routine reaches, then step the screen, destroy the owner or finish
 * outside work, and compare the log. Together they cover waiting, ending with the owner, returning
 * from other threads and reporting errors.
 */
namespace Vantrel.Stage.Tests;

public class RoutineTests
{
    readonly Screen screen = new();
    readonly List<string> log = [];

    [Fact]
    public void A_routine_runs_at_once_up_to_its_first_wait_and_goes_on_in_game_time()
    {
        screen.Run(async () =>
        {
            log.Add("start");
            await screen.Time.Seconds(2);
            log.Add("end");
        });
        Assert.Equal(["start"], log);

        screen.Time.Scale = 0;
        screen.Step(10);
        Assert.Equal(["start"], log);

        screen.Time.Scale = 2;
        // At double speed .9 s makes 1.8 s of game time, just short of the 2 s wait; the next .1 s
        // completes it.
        screen.Step(.9f);
        Assert.Equal(["start"], log);
        screen.Step(.1f);
        Assert.Equal(["start", "end"], log);
    }

    [Fact]
    public void It_ends_with_its_owner_runs_its_finally_blocks_and_lets_others_go_on()
    {
        var page = screen.Add(new Node());
        async Task Inner()
        {
            try
            {
                await screen.Time.Seconds(5);
                log.Add("never");
            }
            finally
            {
                log.Add("finally");
            }
        }
        var routine = page.Run(Inner);
        screen.Run(async () =>
        {
            // This routine belongs to the screen and not to the page, so it outlives the page and
            // can see the other one end.
            await routine.Ended();
            log.Add("went on");
        });

        page.Destroy();
        screen.Step(0);
        // Ten seconds would be enough for the wait of 5 s in Inner, had it not been ended with the
        // page.
        screen.Step(10);

        Assert.Equal(["finally", "went on"], log);
        Assert.False(routine.Running);
    }

    [Fact]
    public void A_routine_that_destroys_its_own_page_stops_at_its_next_wait()
    {
        var page = screen.Add(new Node());
        page.Run(async () =>
        {
            await screen.Time.NextFrame();
            // The code after this call still runs up to the next await, which then doesn't return.
            page.Destroy();
            await screen.Time.NextFrame();
            log.Add("never");
        });
        for (int i = 0; i < 5; i++) screen.Step(.1f);
        Assert.Empty(log);
    }

    [Fact]
    public async Task Work_on_another_thread_comes_back_in_a_frame()
    {
        int frame = Environment.CurrentManagedThreadId;
        var work = new TaskCompletionSource<int>();
        int thread = 0;
        screen.Run(async () =>
        {
            await screen.Result(work.Task);
            thread = Environment.CurrentManagedThreadId;
        });
        await Task.Run(() => work.SetResult(7));
        // Managed thread IDs are never 0, so 0 means that the routine hasn't gone on yet: a
        // finished task alone doesn't resume it, a step must follow.
        Assert.Equal(0, thread);
        for (int i = 0; i < 200 && thread == 0; i++)
        {
            Thread.Sleep(5);
            // The test itself may continue on another thread after its await, so the ID is read
            // again where Step is called.
            frame = Environment.CurrentManagedThreadId;
            screen.Step(.01f);
        }
        Assert.Equal(frame, thread);
    }

    [Fact]
    public void An_error_reaches_whoever_runs_the_screen()
    {
        Exception? seen = null;
        screen.Failed += error => seen = error;
        screen.Run(async () =>
        {
            // After this wait the error is thrown during Step rather than Run, and must arrive
            // through Failed.
            await screen.Time.NextFrame();
            throw new FormatException();
        });
        screen.Step(.1f);
        Assert.IsType<FormatException>(seen);
    }
}
