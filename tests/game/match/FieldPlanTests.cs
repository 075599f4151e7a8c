/*
 * Drags one fielder along a list of rings, and checks where he ends up, which refusal is shown and
 * that the field stays valid. Rings are numbered from 1, and 0 stands for a place between them.
 */
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Tests dragging a fielder from ring to ring in a powerplay.</summary>
public class FieldPlanTests
{
    const int Dragged = 3, OpenGround = 0;

    readonly Ground ground = new();

    [Theory]
    [InlineData("4 0", 4)]
    [InlineData("4 5 0", 5)]
    [InlineData("0", Dragged)]
    [InlineData("13", 13)]
    [InlineData("5", 5, "", true)]
    [InlineData("15", Dragged, "Can't have more than 2 fielders outside the circle during powerplay")]
    public void Dragged_fielder_stays_on_the_last_allowed_ring_he_reached(string way, int place, string refused = "", bool isTimeUp = false)
    {
        // Rings 13 and 24 are outside the circle, which is the limit of two. Moving from 3 to 15
        // would make three, so he returns to 3; moving to 13 swaps places and keeps two.
        int[] field = [1, 2, Dragged, 5, 6, 7, 8, 13, 24];
        string told = "";
        var play = new Play(ground);
        FieldPlan? plan = null;
        play.Screen.Guarded(() =>
        {
            foreach (int id in field) ground.Add(GroundRole.Fielder, Jersey.KitOf(0).Figure(), FieldPosition.All[id - 1].Spot);
            plan = new(ground, [.. field.Select(id => (new Player { Id = id, Name = $"Player {id}" }, FieldPosition.All[id - 1]))], powerplay: true)
            {
                Refused = text => told = text,
            };
        });
        play.Wait(.1);

        var pointer = play.Screen.Pointer;
        pointer.Down(At(Dragged));
        foreach (string ring in way.Split(' '))
        {
            pointer.Move(At(int.Parse(ring)));
            play.Wait(.1);
        }
        // Ends the drag while the pointer is still down, as when time runs out.
        if (isTimeUp) plan!.LetGo();
        else pointer.Up(pointer.At);

        // The field is keyed by player id, which equals his first ring.
        Assert.Equal(place, plan!.Field[Dragged]);
        Assert.Equal(refused, told);
        // Nine distinct rings prove that a swap moved the other fielder as well.
        Assert.Equal((field.Length, 2), (plan.Field.Values.Distinct().Count(), plan.Outside));
    }

    /// <summary>
    /// The list of positions starts at index 0, so ring 4 is at index 3. Open ground has no entry
    /// and needs its own spot.
    /// </summary>
    SKPoint At(int ring) => ground.OnScreen.Location + ground.At(ring == OpenGround ? new(0, .14f) : FieldPosition.All[ring - 1].Spot);
}
