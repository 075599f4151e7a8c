namespace Vantrel.Game.Tests;

public class SoundsTests
{
    [Fact]
    public void Every_sound_is_heard_and_neither_cut_off_nor_cracking() =>
        Parallel.ForEach(Sounds.All, sound =>
        {
            var samples = sound.Value().Samples;
            double loudest = samples.Max(sample => Math.Abs((double)sample));
            bool loops = sound.Key is Sounds.Crowd or Sounds.PagesMusic or Sounds.MatchMusic;

            Assert.True(loudest is > 1000 and < short.MaxValue, $"{sound.Key} reaches {loudest}");
            // a loop goes on from its end to its start, all else begins and ends in silence
            double jump = loops ? Math.Abs(samples[0] - samples[^2]) : Math.Max(Math.Abs((int)samples[0]), Math.Abs((int)samples[^2]));
            Assert.True(jump < loudest * 0.05, $"{sound.Key} cracks by {jump} of {loudest}");
        });
}
