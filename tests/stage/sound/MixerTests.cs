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

    /// <summary>Plays for some seconds, and returns how loud the last moment was.</summary>
    float GetLevelAfter(double seconds) => Record(seconds)[^1];

    void PlayFor(double seconds) => Record(seconds);

    /// <summary>Plays a sound once.</summary>
    void Play(short sample, double seconds)
    {
        var sound = CreateSound(sample, frames: (int)(seconds * Clip.SampleRate));
        mixer.Play(sound, volume: () => 1);
    }

    static float ToLevel(float sample) => sample / short.MaxValue;

    /// <summary>The first sound is short, and the second one longer and played at half its volume.</summary>
    [Fact]
    public void Sounds_played_together_are_mixed_and_end_separately()
    {
        const short First = 3000;
        const int FirstLength = 100;
        const short Second = 8000;
        const int SecondLength = 700;
        mixer.Play(CreateSound(First, FirstLength), volume: () => 1);
        mixer.Play(CreateSound(Second, SecondLength), volume: () => .5f);

        float[] samples = Record(seconds: 1000.0 / Clip.SampleRate); // a thousand samples

        Assert.Equal(ToLevel(First + .5f * Second), samples[FirstLength - 1], 4);
        Assert.Equal(ToLevel(.5f * Second), samples[SecondLength - 1], 4);
        Assert.Equal(0, samples[SecondLength]);
        Assert.True(mixer.IsIdle);
    }

    [Fact]
    public void Many_loud_sounds_together_never_exceed_full_volume()
    {
        for (int i = 0; i < 100; i++)
            mixer.Play(CreateSound(30000), () => 1);

        float[] samples = Record(0.001);

        Assert.All(samples, sample => Assert.InRange(sample, 0.9f, 1));
    }

    /// <summary>If its peaks were cut off instead, it would sound distorted.</summary>
    [Fact]
    public void Mix_that_is_too_loud_is_turned_down()
    {
        Play(30000, seconds: .1);
        Play(20000, seconds: .1);

        Assert.Equal(.9f, GetLevelAfter(seconds: .05), 3);
    }

    const short LoopSample = 10000;
    const float LoopLevel = (float)LoopSample / short.MaxValue;

    [Fact]
    public void Loop_is_almost_silent_at_first()
    {
        const float AlmostSilent = 0.01f;
        StartLoop(CreateSound(LoopSample));
        Assert.InRange(GetLevelAfter(seconds: 0.01), 0.0001f, AlmostSilent);
    }

    /// <summary>All samples of this sound are the same, so any gap between its repetitions would differ.</summary>
    [Fact]
    public void Loop_repeats_without_a_gap()
    {
        StartLoop(CreateSound(LoopSample));
        PlayFor(1.51); // until the loop has faded in

        float[] samples = Record(0.1);

        Assert.All(samples, sample => Assert.Equal(LoopLevel, sample, 4));
    }

    /// <summary>Ends a loop while the same one begins anew, and returns the samples of these seconds.</summary>
    float[] RecordCrossfade()
    {
        var first = StartLoop(CreateSound(LoopSample));
        PlayFor(1.6); // until the loop has faded in
        mixer.StopLoop(first);
        StartLoop(CreateSound(LoopSample));
        return Record(2);
    }

    /// <summary>
    /// Halfway through a crossfade, each of the two loops has three quarters of its volume, which makes one and a half.
    /// </summary>
    [Fact]
    public void Volume_rises_by_half_during_a_crossfade_and_never_drops()
    {
        float[] crossfade = RecordCrossfade();

        Assert.Equal(LoopLevel, crossfade.Min(), tolerance: .02f * LoopLevel);
        Assert.Equal(1.5f * LoopLevel, crossfade.Max(), tolerance: .04f * LoopLevel);
    }

    /// <summary>A click is a sudden change between two samples.</summary>
    [Fact]
    public void Loop_crossfades_into_the_next_without_clicks()
    {
        float[] crossfade = RecordCrossfade();

        var neighbours = crossfade.Zip(crossfade.Skip(1));
        Assert.All(neighbours, pair => Assert.Equal(pair.First, pair.Second, tolerance: .001f));
    }

    [Fact]
    public void Loop_gradually_becomes_silent_when_its_volume_is_set_to_0()
    {
        float volume = 1;
        StartLoop(CreateSound(LoopSample), () => volume);
        float levelBefore = GetLevelAfter(seconds: 2);

        volume = 0;
        float levelSoonAfter = GetLevelAfter(seconds: 0.1);
        float levelLater = GetLevelAfter(seconds: 1.5);

        Assert.Equal(LoopLevel, levelBefore, 2);
        Assert.InRange(levelSoonAfter, LoopLevel / 3, LoopLevel * .8f);
        Assert.Equal(0, levelLater);
    }

    /// <summary>The sound device can rest while the mixer is idle.</summary>
    [Fact]
    public void Mixer_is_idle_while_its_only_loop_is_silent()
    {
        float volume = 1;
        StartLoop(CreateSound(LoopSample), () => volume);
        PlayFor(2);
        Assert.False(mixer.IsIdle);

        volume = 0;
        PlayFor(2);

        Assert.True(mixer.IsIdle);
        bool isAudible = mixer.Mix(new float[100]);
        Assert.False(isAudible);
    }

    /// <summary>
    /// Background noise mustn't be recognised after some minutes, so the loop jumps to random places.
    /// </summary>
    [Fact]
    public void Randomly_jumping_loop_does_not_simply_repeat()
    {
        StartLoop(CreateJumpingSound());
        const int SecondsToFadeIn = 2;
        PlayFor(SecondsToFadeIn);

        float[] samples = Record(seconds: 120);

        Assert.InRange(MeasureShareOfRepetitions(samples), 0, .9);
    }

    /// <summary>
    /// Measures how often a sample is the same as the one that follows after the length of the sound. Without jumps,
    /// that is always so, and the share is 1.
    /// </summary>
    static double MeasureShareOfRepetitions(float[] samples)
    {
        var pairs = samples.Zip(samples.Skip(JumpingSoundFrames)).ToList();
        return (double)pairs.Count(pair => Math.Abs(pair.First - pair.Second) < .001f) / pairs.Count;
    }

    /// <summary>A click is a sudden change between two samples.</summary>
    [Fact]
    public void Randomly_jumping_loop_plays_without_clicks()
    {
        StartLoop(CreateJumpingSound());

        float[] samples = Record(seconds: 120);

        Assert.Contains(samples, sample => sample > .1f);
        var neighbours = samples.Zip(samples.Skip(1));
        Assert.DoesNotContain(neighbours, pair => Math.Abs(pair.First - pair.Second) > .001f);
    }

    const int JumpingSoundFrames = 4 * Clip.SampleRate;

    /// <summary>A sound that swells and fades within its four seconds. As a loop, it jumps to random places.</summary>
    static Lazy<Task<Clip>> CreateJumpingSound()
    {
        const int Samples = JumpingSoundFrames * 2; // for both channels
        var swellingSamples = Enumerable
            .Range(0, Samples)
            .Select(i => (short)(10000 * Math.Sin(Math.PI * i / Samples)));
        return new(Task.FromResult(new Clip([.. swellingSamples]) { JumpsRandomly = true }));
    }

    /// <summary>
    /// The loop plays on while it fades out, which takes a second and a half. Its samples rise evenly, so they tell its
    /// position.
    /// </summary>
    [Fact]
    public void Loop_that_was_ended_resumes_at_the_same_position()
    {
        const float RisePerSecond = .07f;
        const float SecondsToFadeOut = 1.5f;
        var loop = StartLoop(CreateRisingSound(RisePerSecond));
        PlayFor(2);
        mixer.StopLoop(loop);
        Assert.Equal(0, GetLevelAfter(seconds: 3));

        mixer.StartLoop(loop);
        float position = GetLevelAfter(seconds: 2) / RisePerSecond;

        Assert.Equal(2 + SecondsToFadeOut + 2, position, tolerance: .025f);
    }

    /// <summary>
    /// A sound of ten seconds in which each sample tells its position, because the samples rise evenly.
    /// </summary>
    static Lazy<Task<Clip>> CreateRisingSound(float risePerSecond)
    {
        const int Samples = 10 * Clip.SampleRate * 2; // for both channels
        var risingSamples = Enumerable
            .Range(0, Samples)
            .Select(i => (short)(short.MaxValue * risePerSecond * (i / 2) / Clip.SampleRate));
        return new(Task.FromResult(new Clip([.. risingSamples])));
    }

    const short QuietSample = 1000;
    const short LoudSample = 10000;
    const short VeryLoudSample = 20000;

    /// <summary>Loops become quieter for loud sounds, and then louder again so slowly that nobody notices.</summary>
    [Fact]
    public void Loops_become_quieter_while_a_loud_sound_plays()
    {
        StartLoop(CreateSound(QuietSample));
        float usualLevel = GetLevelAfter(seconds: 2);

        Play(LoudSample, seconds: 1);
        float levelJustAfterSound = GetLevelAfter(seconds: 1.01);
        float levelLater = GetLevelAfter(seconds: 4);

        Assert.InRange(levelJustAfterSound, 0, usualLevel * 0.5f);
        Assert.Equal(usualLevel, levelLater, 4);
    }

    /// <summary>
    /// Music and other loops become quieter for loud sounds, but so slowly that a short one hardly affects them.
    /// </summary>
    [Fact]
    public void Music_stays_almost_as_loud_for_a_short_knock()
    {
        const double KnockSeconds = .02;
        const float AlmostAsLoud = .7f;
        StartLoop(CreateSound(QuietSample));
        float usualLevel = GetLevelAfter(seconds: 2);

        Play(VeryLoudSample, KnockSeconds);
        PlayFor(KnockSeconds);
        float levelAfterKnock = GetLevelAfter(KnockSeconds);

        Assert.InRange(levelAfterKnock, AlmostAsLoud * usualLevel, usualLevel);
    }

    /// <summary>Sounds are generated when they are played for the first time. This one can't be.</summary>
    static SoundPlayer CreatePlayerWithoutDevice() =>
        new(
            new Dictionary<string, Func<Clip>> { ["coin"] = () => throw new InvalidOperationException() },
            audible: false
        );

    /// <summary>Sounds are generated when they are played for the first time. For this one, that would fail.</summary>
    [Fact]
    public void Sound_without_a_device_is_recorded_but_not_generated()
    {
        using var player = CreatePlayerWithoutDevice();
        player.Play("Coin");
        Assert.Equal(["Coin"], player.PlayedNames);
    }

    /// <summary>The only sound is called "coin".</summary>
    [Fact]
    public void Unknown_sound_is_an_error_even_without_a_device()
    {
        using var player = CreatePlayerWithoutDevice();
        Assert.Throws<KeyNotFoundException>(() => player.Play("coins"));
    }

    [Fact]
    public void Music_without_a_device_is_the_current_sound_until_it_stops()
    {
        using var player = CreatePlayerWithoutDevice();

        player.Music.Play("COIN");
        Assert.Equal("COIN", player.Music.CurrentSound);

        player.Music.Stop();
        Assert.Null(player.Music.CurrentSound);
    }
}
