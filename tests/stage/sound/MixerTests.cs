namespace Vantrel.Stage.Tests;

public class MixerTests
{
    readonly Mixer mixer = new();

    static Lazy<Task<Clip>> Level(short level, int frames = 100) =>
        new(Task.FromResult(new Clip(Enumerable.Repeat(level, frames * 2).ToArray())));

    Voice Loop(Lazy<Task<Clip>> sound, Func<float> volume)
    {
        var loop = new Voice(sound, volume, loops: true);
        mixer.StartLoop(loop);
        return loop;
    }

    /// <summary>Plays for some seconds, and returns the samples of the left channel.</summary>
    float[] RecordLeftChannel(double seconds)
    {
        var output = new float[(int)(seconds * Clip.SampleRate) * 2];
        mixer.Mix(output);
        return [.. output.Where((_, i) => i % 2 == 0)];
    }

    [Fact]
    public void Sounds_played_together_are_mixed_and_end_separately()
    {
        mixer.Play(Level(3000), () => 1);
        mixer.Play(Level(8000, frames: 700), () => 0.5f);

        var samples = RecordLeftChannel(0.02);
        Assert.Equal(7000f / short.MaxValue, samples[99], 4);
        Assert.Equal(4000f / short.MaxValue, samples[699], 4);
        Assert.Equal(0, samples[700]);
        Assert.True(mixer.IsIdle);
    }

    [Fact]
    public void Many_loud_sounds_together_never_exceed_full_volume()
    {
        for (int i = 0; i < 100; i++)
            mixer.Play(Level(30000), () => 1);
        Assert.All(RecordLeftChannel(0.001), sample => Assert.InRange(sample, 0.9f, 1));
    }

    [Fact]
    public void Loop_plays_without_a_gap_and_crossfades_into_the_next()
    {
        float volume = 1;
        var first = Loop(Level(10000, frames: 333), () => volume);
        Assert.InRange(RecordLeftChannel(0.01)[^1], 0.0001f, 0.01f);
        RecordLeftChannel(1.5);
        Assert.All(RecordLeftChannel(0.1), sample => Assert.Equal(10000f / short.MaxValue, sample, 4));

        mixer.StopLoop(first);
        Loop(Level(10000), () => volume);
        var crossfade = RecordLeftChannel(2);
        Assert.All(crossfade, sample => Assert.InRange(sample, 0.3f, 0.47f));
        Assert.All(crossfade.Zip(crossfade.Skip(1)), pair =>
            Assert.InRange(Math.Abs(pair.First - pair.Second), 0, 0.001f)
        );

        volume = 0;
        Assert.InRange(RecordLeftChannel(0.1)[^1], 0.1f, 0.25f);
        Assert.True(mixer.IsIdle);
        Assert.Equal(0, RecordLeftChannel(1.5)[^1]);
        Assert.False(mixer.Mix(new float[100]));
    }

    [Fact]
    public void Randomly_jumping_loop_never_repeats_exactly_and_plays_without_clicks()
    {
        const int Frames = 4 * Clip.SampleRate;
        var swelling = new Clip([
            .. Enumerable.Range(0, Frames * 2).Select(i => (short)(10000 * Math.Sin(Math.PI * i / 2 / Frames))),
        ])
        {
            JumpsRandomly = true,
        };
        Loop(new(Task.FromResult(swelling)), () => 1);
        var samples = RecordLeftChannel(120);
        Assert.Contains(samples.Zip(samples.Skip(Frames)).Skip(2 * Clip.SampleRate), pair =>
            Math.Abs(pair.First - pair.Second) > .1f
        );
        Assert.DoesNotContain(samples.Zip(samples.Skip(1)), pair => Math.Abs(pair.First - pair.Second) > .001f);
    }

    [Fact]
    public void Loop_that_was_ended_resumes_at_the_same_position()
    {
        var rising = new Clip([.. Enumerable.Range(0, 20 * Clip.SampleRate).Select(i => (short)(i / 2 / 20))]);
        var loop = Loop(new(Task.FromResult(rising)), () => 1);
        RecordLeftChannel(2);
        mixer.StopLoop(loop);
        Assert.Equal(0, RecordLeftChannel(3)[^1]);
        mixer.StartLoop(loop);
        Assert.Equal((2 + 1.5f + 2) * Clip.SampleRate / 20 / short.MaxValue, RecordLeftChannel(2)[^1], 0.002f);
    }

    [Fact]
    public void Loops_become_quieter_for_a_loud_sound_but_not_for_a_knock()
    {
        Loop(Level(1000), () => 1);
        float usual = RecordLeftChannel(2)[^1];
        mixer.Play(Level(20000, frames: Clip.SampleRate / 50), () => 1);
        Assert.InRange(RecordLeftChannel(0.04)[^1], usual * 0.7f, usual);
        RecordLeftChannel(3);
        mixer.Play(Level(10000, frames: Clip.SampleRate), () => 1);
        Assert.InRange(RecordLeftChannel(1.01)[^1], 0, usual * 0.5f);
        Assert.Equal(usual, RecordLeftChannel(4)[^1], 4);
    }

    [Fact]
    public void Sound_without_a_device_checks_names_but_generates_nothing()
    {
        using var sound = new SoundPlayer(
            new Dictionary<string, Func<Clip>> { ["coin"] = () => throw new InvalidOperationException() },
            audible: false
        );
        sound.Play("Coin");
        sound.Music.Play("COIN");

        Assert.Equal(["Coin"], sound.PlayedNames);
        Assert.Equal("COIN", sound.Music.CurrentSound);
        Assert.Throws<KeyNotFoundException>(() => sound.Play("coins"));
        sound.Music.Stop();
        Assert.Null(sound.Music.CurrentSound);
    }
}
