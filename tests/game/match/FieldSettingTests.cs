using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests where the nine fielders stand whom the captain places. The bowler and the keeper aren't among them.
/// </summary>
public class FieldSettingTests
{
    /// <summary>Each level of aggression, for fast bowlers and for spinners.</summary>
    public static TheoryData<bool, int> Situations
    {
        get
        {
            var situations = new TheoryData<bool, int>();
            for (int aggression = Aggression.UltraDefensive; aggression <= Aggression.UltraAggressive; aggression++)
            {
                situations.Add(false, aggression);
                situations.Add(true, aggression);
            }
            return situations;
        }
    }

    /// <summary>
    /// A side has eleven players. The bowler and the keeper have fixed places, and the captain places the others.
    /// </summary>
    [Theory, MemberData(nameof(Situations))]
    public void Nine_fielders_stand_at_different_spots_inside_the_rope(bool spins, int aggression)
    {
        var spots = FieldSetting.GetPlaces(spins, aggression, leftHanded: false).Select(place => place.Spot).ToList();

        Assert.Equal(9, spots.Distinct().Count());
        // the rope is at a distance of 1 from the middle
        Assert.All(spots, spot => Assert.True(spot.Length < 1));
    }

    /// <summary>The laws allow five fielders outside the circle, and two during a powerplay.</summary>
    [Theory, MemberData(nameof(Situations))]
    public void No_more_fielders_than_allowed_stand_outside_the_circle(bool spins, int aggression)
    {
        var ordinaryField = FieldSetting.GetPlaces(spins, aggression, leftHanded: false);
        var powerplayField = FieldSetting.GetPlaces(spins, aggression, leftHanded: false, isPowerplay: true);

        Assert.InRange(CountOutside(ordinaryField), 0, 5);
        // in a powerplay, the captain always sends out as many as are allowed
        Assert.Equal(2, CountOutside(powerplayField));

        static int CountOutside(IEnumerable<(string Name, SKPoint Spot)> field) =>
            field.Count(place => !Ground.IsInCircle(place.Spot));
    }

    [Theory, MemberData(nameof(Situations))]
    public void Field_for_a_left_hander_is_the_mirror_image(bool spins, int aggression)
    {
        var field = FieldSetting.GetPlaces(spins, aggression, leftHanded: false);
        var fieldForLeftHander = FieldSetting.GetPlaces(spins, aggression, leftHanded: true);

        var mirroredSpots = field.Select(place => new SKPoint(-place.Spot.X, place.Spot.Y));
        Assert.Equal(mirroredSpots, fieldForLeftHander.Select(place => place.Spot));
    }
}
