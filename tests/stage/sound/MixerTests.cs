namespace Vantrel.Stage.Tests;

public class MixerTests
{
    readonly Mixer mixer = new();

    /// <summary>A sound whose samples are all the same, so that its volume can be read from any of them.</summary>
    static Lazy<Task<Clip>> CreateSound(short sample, int frames = 100) =>
        new(Task.FromResult(new Clip(Enumerable.Repeat(sample, frames * 2).ToArray())));

    Voice StartLoop(Lazy<Task<Clip>> sound, Func<float>? volume = null)
    {
        var loop = new Voice(sound, volume ?? (() => 1), loops: true);
        mixer.StartLoop(loop);
        return loop;
    }

    /// <summary>
    /// Plays for some seconds, and returns the samples of the left channel. The loudest possible sample is 1.
    /// </summary>
    float[] Record(double seconds)
    {
        var output = new float[(int)(seconds * Clip.SampleRate) * 2];
        mixer.Mix(output);
        return [.. output.Where((_, i) => i % 2 == 0)];
    }

    /// <summary>Plays for some seconds, and returns the last sample.</summary>
    float PlayFor(double seconds) => Record(seconds)[^1];

    /// <summary>The first sound is short, and the second one longer and played at half its volume.</summary>
    [Fact]
    public void Sounds_played_together_are_mixed_and_end_separately()
    {
        const short FirstSample = 3000;
        const int FirstLength = 100;
        const short SecondSample = 8000;
        const int SecondLength = 700;
        mixer.Play(CreateSound(FirstSample, FirstLength), () => 1);
        mixer.Play(CreateSound(SecondSample, SecondLength), () => .5f);

        float[] samples = Record(seconds: .02);

        Assert.Equal((FirstSample + .5f * SecondSample) / short.MaxValue, samples[FirstLength - 1], 4);
        Assert.Equal(.5f * SecondSample / short.MaxValue, samples[SecondLength - 1], 4);
        Assert.Equal(0, samples[SecondLength]);
        Assert.True(mixer.IsIdle);
    }

    [Fact]
    public void Many_loud_sounds_together_never_exceed_full_volume()
    {
        const float FullVolume = 1;
        var loudSound = CreateSound(30000);
        for (int i = 0; i < 100; i++)
            mixer.Play(loudSound, () => 1);

        float[] samples = Record(seconds: .001);

        Assert.All(samples, sample => Assert.InRange(sample, .9f, FullVolume));
    }

    const short LoopSample = 10000;
    const float LoopLevel = (float)LoopSample / short.MaxValue;

    /// <summary>The loop is shorter than a hundredth of a second, so a gap between its repetitions would be found.</summary>
    [Fact]
    public void Loop_fades_in_and_then_plays_without_a_gap()
    {
        StartLoop(CreateSound(LoopSample, frames: 333));

        float levelAtStart = PlayFor(seconds: .01);
        Assert.InRange(levelAtStart, .0001f, .01f);

        const double FadeDuration = 1.5;
        PlayFor(FadeDuration);
        Assert.All(Record(seconds: .1), sample => Assert.Equal(LoopLevel, sample, 4));
    }

    [Fact]
    public void Loop_crossfades_into_the_next_without_clicks()
    {
        var first = StartLoop(CreateSound(LoopSample));
        PlayFor(1.6);

        mixer.StopLoop(first);
        StartLoop(CreateSound(LoopSample));
        float[] crossfade = Record(2);

        // both loops together are never quieter than one of them, and only a little louder
        Assert.All(crossfade, sample => Assert.InRange(sample, .98f * LoopLevel, 1.54f * LoopLevel));
        Assert.All(crossfade.Zip(crossfade.Skip(1)), pair => Assert.Equal(pair.First, pair.Second, tolerance: 0.001f));
    }

    /// <summary>The manager turns the music off.</summary>
    [Fact]
    public void Loop_gradually_becomes_silent_when_its_volume_is_set_to_0()
    {
        float volume = 1;
        StartLoop(CreateSound(LoopSample), () => volume);
        Assert.Equal(LoopLevel, PlayFor(seconds: 2), 2);

        volume = 0;

        Assert.InRange(PlayFor(seconds: .1), .1f, .25f);
        Assert.True(mixer.IsIdle);
        Assert.Equal(0, PlayFor(seconds: 1.5));
        bool isAudible = mixer.Mix(new float[100]);
        Assert.False(isAudible);
    }

    [Fact]
    public void Randomly_jumping_loop_never_repeats_exactly_and_plays_without_clicks()
    {
        // the sound swells and fades for four seconds
        const int Frames = 4 * Clip.SampleRate;
        var swellingSound = new Clip([
            .. Enumerable.Range(0, Frames * 2).Select(i => (short)(10000 * Math.Sin(Math.PI * i / 2 / Frames))),
        ])
        {
            JumpsRandomly = true,
        };
        StartLoop(new(Task.FromResult(swellingSound)));

        float[] samples = Record(120);

        // compares each sample with the one that would be the same if the loop repeated, but not while it fades in
        var repetitions = samples.Zip(samples.Skip(Frames)).Skip(2 * Clip.SampleRate);
        Assert.Contains(repetitions, pair => Math.Abs(pair.First - pair.Second) > .1f);
        var neighbours = samples.Zip(samples.Skip(1));
        Assert.DoesNotContain(neighbours, pair => Math.Abs(pair.First - pair.Second) > .001f);
    }

    /// <summary>A loop plays on for a moment while it fades out, and then keeps its position.</summary>
    [Fact]
    public void Loop_that_was_ended_resumes_at_the_same_position()
    {
        // each sample tells its position, because the samples rise by 1 every 20 frames
        const int FramesPerStep = 20;
        var risingSound = new Clip([
            .. Enumerable.Range(0, 20 * Clip.SampleRate).Select(i => (short)(i / 2 / FramesPerStep)),
        ]);
        var loop = StartLoop(new(Task.FromResult(risingSound)));

        PlayFor(2);
        mixer.StopLoop(loop);
        const float SecondsToFadeOut = 1.5f;
        Assert.Equal(0, PlayFor(3));

        mixer.StartLoop(loop);
        float sample = PlayFor(2);

        const float SecondsPlayed = 2 + SecondsToFadeOut + 2;
        Assert.Equal(SecondsPlayed * Clip.SampleRate / FramesPerStep / short.MaxValue, sample, tolerance: .002f);
    }

    [Fact]
    public void Loops_become_quieter_during_a_long_loud_sound()
    {
        StartLoop(CreateSound(1000));
        float usualLevel = PlayFor(2);

        var oneSecond = CreateSound(10000, frames: Clip.SampleRate);
        mixer.Play(oneSecond, () => 1);

        Assert.InRange(PlayFor(1.01), 0, usualLevel * .5f);
        Assert.Equal(usualLevel, PlayFor(4), 4);
    }

    [Fact]
    public void Loops_hardly_become_quieter_for_a_knock()
    {
        StartLoop(CreateSound(1000));
        float usualLevel = PlayFor(2);

        var knock = CreateSound(20000, frames: Clip.SampleRate / 50);
        mixer.Play(knock, () => 1);

        Assert.InRange(PlayFor(.04), usualLevel * .7f, usualLevel);
    }

    /// <summary>Upper and lower case make no difference. Generating this sound would throw an exception.</summary>
    [Fact]
    public void Sound_without_a_device_checks_names_but_generates_nothing()
    {
        var sounds = new Dictionary<string, Func<Clip>> { ["coin"] = () => throw new InvalidOperationException() };
        using var player = new SoundPlayer(sounds, audible: false);

        player.Play("Coin");
        player.Music.Play("COIN");

        Assert.Equal(["Coin"], player.PlayedNames);
        Assert.Equal("COIN", player.Music.CurrentSound);
        Assert.Throws<KeyNotFoundException>(() => player.Play("coins"));

        player.Music.Stop();

        Assert.Null(player.Music.CurrentSound);
    }
}
