/*
 * Tests the mixer by reading the samples it produces, and the sound player without a device. Clips
 * hold one constant level, so a sample shows directly which sounds are playing and how loudly.
 * Time passes for the mixer only while Heard mixes, so even calls whose result is dropped move the
 * sounds on.
 */
namespace Vantrel.Stage.Tests;

public class SoundTests
{
    readonly Mixer mixer = new();

    /// <summary>
    /// Each frame has two samples, one per channel.
    /// </summary>
    static Lazy<Task<Clip>> Level(short level, int frames = 100) =>
        new(Task.FromResult(new Clip(Enumerable.Repeat(level, frames * 2).ToArray())));

    /// <summary>The left channel of what is played in the time.</summary>
    float[] Heard(double seconds)
    {
        // Rounding to whole frames before doubling keeps left and right in pairs.
        var output = new float[(int)(seconds * Clip.Rate) * 2];
        mixer.Mix(output);
        return [.. output.Where((_, i) => i % 2 == 0)];
    }

    [Fact]
    public void Sounds_add_up_and_end()
    {
        mixer.Play(Level(3000), () => 1);
        mixer.Play(Level(8000, frames: 700), () => 0.5f);

        var heard = Heard(0.02);
        // Frame 99 is the last of the short sound: 3000 + 0.5 * 8000 = 7000. From frame 100 on,
        // only 4000 is left.
        Assert.Equal(7000f / short.MaxValue, heard[99], 4);
        Assert.Equal(4000f / short.MaxValue, heard[699], 4);
        Assert.Equal(0, heard[700]);
        Assert.True(mixer.Idle);
    }

    [Fact]
    public void Many_loud_sounds_never_reach_past_the_end_of_the_scale()
    {
        for (int i = 0; i < 100; i++) mixer.Play(Level(30000), () => 1);
        Assert.All(Heard(0.001), sample => Assert.InRange(sample, 0.9f, 1));
    }

    [Fact]
    public void A_loop_has_no_gap_and_fades_over_into_the_next()
    {
        float volume = 1;
        var first = mixer.Loop(Level(10000, frames: 333), () => volume);
        Assert.InRange(Heard(0.01)[^1], 0.0001f, 0.01f);
        Heard(1.5);
        Assert.All(Heard(0.1), sample => Assert.Equal(10000f / short.MaxValue, sample, 4));

        mixer.End(first);
        mixer.Loop(Level(10000), () => volume);
        var over = Heard(2);
        // One loop alone has 10000 / 32767, about 0.305, so the crossfade never drops below it.
        Assert.All(over, sample => Assert.InRange(sample, 0.3f, 0.47f));
        Assert.All(over.Zip(over.Skip(1)), pair => Assert.InRange(Math.Abs(pair.First - pair.Second), 0, 0.001f));

        volume = 0;
        // The level glides down from its old value instead of jumping, yet the mixer is idle when
        // these 10 ms end.
        Assert.InRange(Heard(0.01)[1], 0.3f, 0.31f);
        Assert.True(mixer.Idle);
        Assert.False(mixer.Mix(new float[100]));
    }

    [Fact]
    public void What_is_paused_goes_on_where_it_stood()
    {
        mixer.Play(Level(5000, frames: 4800), () => 1);
        Heard(0.05);
        mixer.Paused = true;
        // This outlasts the clip, so it could not be heard again below if its position moved on
        // during the pause.
        Heard(3);
        Assert.Equal(0, Heard(1).Max());
        mixer.Paused = false;
        Assert.True(Heard(0.02)[^1] > 0);
        Assert.Equal(0, Heard(0.05)[^1]);
    }

    [Fact]
    public void Without_a_device_names_are_checked_and_nothing_is_made()
    {
        using var sound = new Sound(new Dictionary<string, Func<Clip>> { ["coin"] = () => throw new InvalidOperationException() }, audible: false);
        sound.Play("Coin");
        sound.Music.Play("COIN");

        // Names match regardless of case and are recorded as given; music isn't listed here.
        Assert.Equal(["Coin"], sound.Played);
        Assert.Equal("COIN", sound.Music.Playing);
        Assert.Throws<KeyNotFoundException>(() => sound.Play("coins"));
        sound.Music.Stop();
        Assert.Null(sound.Music.Playing);
    }
}
