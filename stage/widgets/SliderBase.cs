namespace Vantrel.Stage;

/// <summary>Base class of <see cref="Slider"/> and <see cref="RangeSlider"/>: a track with handles on it.</summary>
public abstract class SliderBase : Control
{
    public float Minimum { get; set; }
    public float Maximum { get; set; } = 1;

    /// <summary>The distance between two allowed values, or 0 if all values are allowed.</summary>
    public float Step { get; init; }

    /// <summary>
    /// The distance between an end of the track and the centre of a handle that has been moved there.
    /// </summary>
    protected float HandleInset { get; init; }

    /// <summary>The distance from the node's left edge to the track.</summary>
    protected float TrackLeft { get; set; }

    float TrackLength => W - TrackLeft - 2 * HandleInset;

    /// <summary>
    /// Called when the manager has finished a change, for example by releasing the handle. The value should be stored
    /// then.
    /// </summary>
    public Action? ChangeCompleted { get; set; }

    float KeyStep => Step > 0 ? Step : (Maximum - Minimum) / 20;

    /// <summary>The x coordinate at which the track shows a value.</summary>
    protected float PositionOf(float value) =>
        TrackLeft + HandleInset + (Maximum > Minimum ? (value - Minimum) / (Maximum - Minimum) : 0) * TrackLength;

    protected float RoundToStep(float value)
    {
        if (Step > 0)
            value = Minimum + MathF.Round((value - Minimum) / Step) * Step;
        return Math.Clamp(value, Minimum, Math.Max(Minimum, Maximum));
    }

    /// <summary>The value of the handle that is being moved.</summary>
    protected abstract float MovingValue { get; set; }

    /// <summary>Selects the handle that a press at an x coordinate moves.</summary>
    protected virtual void SelectHandle(float place) { }

    void MoveHandleTo(SKPoint at) =>
        MovingValue = Minimum + (at.X - TrackLeft - HandleInset) / Math.Max(1, TrackLength) * (Maximum - Minimum);

    protected internal override bool OnTap(SKPoint at)
    {
        if (!Enabled)
            return true;
        SelectHandle(at.X);
        MoveHandleTo(at);
        ChangeCompleted?.Invoke();
        return true;
    }

    protected internal override bool CanDrag(SKPoint moved) => Enabled && Math.Abs(moved.X) > Math.Abs(moved.Y);

    protected internal override void OnDragStart(SKPoint at)
    {
        IsPressed = true;
        SelectHandle(at.X);
    }

    protected internal override void OnDrag(SKPoint at, SKPoint by) => MoveHandleTo(at);

    protected internal override void OnDragEnd(SKPoint at, SKPoint speed)
    {
        IsPressed = false;
        ChangeCompleted?.Invoke();
    }

    protected internal override bool OnKey(KeyPress key)
    {
        float? to = key.Key switch
        {
            Key.Left => MovingValue - KeyStep,
            Key.Right => MovingValue + KeyStep,
            Key.Home => Minimum,
            Key.End => Maximum,
            _ => null,
        };
        if (to is not { } value || !Enabled)
            return false;
        // at the end of the track, an arrow key moves the focus away from the slider, unless the key is being held down
        if (key is not { Horizontal: 0 } and { IsHeld: false } && RoundToStep(value) == MovingValue)
            return false;
        MovingValue = value;
        ChangeCompleted?.Invoke();
        return true;
    }
}

/// <summary>A slider for a single value.</summary>
public abstract class Slider : SliderBase
{
    float value;

    /// <summary>
    /// The current value. Setting it doesn't raise <see cref="Changed"/>: only the manager's own changes do.
    /// </summary>
    public float Value
    {
        get => RoundToStep(value);
        set
        {
            this.value = value;
            Invalidate();
        }
    }

    public event Action<float>? Changed;

    protected sealed override float MovingValue
    {
        get => Value;
        set
        {
            float before = Value;
            Value = value;
            if (Value != before)
                Changed?.Invoke(Value);
        }
    }
}

/// <summary>
/// A slider for a range of values. If there is a <see cref="SliderBase.Step"/>, the manager can't make the range empty.
/// </summary>
public abstract class RangeSlider : SliderBase
{
    float low = float.MinValue;
    float high = float.MaxValue;
    bool movesHigh;

    public float Low
    {
        get => RoundToStep(low);
        set
        {
            low = value;
            Invalidate();
        }
    }
    public float High
    {
        get => RoundToStep(high);
        set
        {
            high = value;
            Invalidate();
        }
    }

    public event Action<float, float>? Changed;

    /// <summary>Whether a drag or a key moves the upper handle, not the lower one.</summary>
    protected bool MovesHigh
    {
        get => movesHigh;
        private set
        {
            movesHigh = value;
            Invalidate();
        }
    }

    protected sealed override float MovingValue
    {
        get => MovesHigh ? High : Low;
        set
        {
            var before = (Low, High);
            if (MovesHigh)
                High = Math.Max(value, Low + Step);
            else
                Low = Math.Min(value, High - Step);
            if ((Low, High) != before)
                Changed?.Invoke(Low, High);
        }
    }

    /// <summary>
    /// Selects the nearer handle or, where one covers the other, the one that can move in the direction of the drag.
    /// </summary>
    protected sealed override void SelectHandle(float place)
    {
        float low = PositionOf(Low);
        float high = PositionOf(High);
        float by = FromScreen(Screen!.Pointer.Position).X - place;
        MovesHigh = high - low < HandleInset / 2 && by != 0 ? by > 0 : place > (low + high) / 2;
    }

    /// <summary>
    /// Space switches to the other handle. Tab goes from one handle to the other before it leaves the slider.
    /// </summary>
    protected internal override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Space && (key.Key != Key.Tab || MovesHigh != key.Shift))
            return base.OnKey(key);
        MovesHigh = !MovesHigh;
        return true;
    }
}
