using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Tests dragging a fielder from ring to ring in a powerplay.</summary>
public class FieldEditorTests
{
    const int Dragged = 3;
    const int OpenGround = 0;

    readonly Ground ground = new();

    [Theory]
    [InlineData("4 0", 4)]
    [InlineData("4 5 0", 5)]
    [InlineData("0", Dragged)]
    [InlineData("13", 13)]
    [InlineData("5", 5, "", true)]
    [InlineData("15", Dragged, "You can't have more than 2 fielders outside the circle during a powerplay")]
    public void Dragged_fielder_stays_on_the_last_allowed_ring_he_reached(
        string rings,
        int finalRing,
        string expectedRefusal = "",
        bool isTimeUp = false
    )
    {
        int[] field = [1, 2, Dragged, 5, 6, 7, 8, 13, 24];
        string refusal = "";
        var driver = new ScreenDriver(ground);
        FieldEditor? plan = null;
        driver.Screen.RunGuarded(() =>
        {
            foreach (int id in field)
                ground.Add(GroundRole.Fielder, Shirts.Of(0).CreateAppearance(), FieldPosition.All[id - 1].Spot);
            plan = new(
                ground,
                [.. field.Select(id => (new Player { Id = id, Name = $"Player {id}" }, FieldPosition.All[id - 1]))],
                powerplay: true
            )
            {
                MoveRefused = text => refusal = text,
            };
        });
        driver.Wait(.1);

        var pointer = driver.Screen.Pointer;
        pointer.Down(At(Dragged));
        foreach (string ring in rings.Split(' '))
        {
            pointer.Move(At(int.Parse(ring)));
            driver.Wait(.1);
        }
        if (isTimeUp)
            plan!.EndDrag();
        else
            pointer.Up(pointer.Position);

        Assert.Equal(finalRing, plan!.Field[Dragged]);
        Assert.Equal(expectedRefusal, refusal);
        Assert.Equal((field.Length, 2), (plan.Field.Values.Distinct().Count(), plan.OutsideCount));
    }

    SKPoint At(int ring) =>
        ground.ScreenArea.Location
        + ground.ToPoint(ring == OpenGround ? new(0, .14f) : FieldPosition.All[ring - 1].Spot);
}
