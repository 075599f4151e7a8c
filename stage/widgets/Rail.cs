namespace Vantrel.Stage;

/// <summary>Values along a line, and the handles on it: what <see cref="Slider"/> and <see cref="RangeSlider"/> share.</summary>
public abstract class Rail : Control
{
    public float From { get; init; }
    public float To { get; init; } = 1;

    /// <summary>The values are so far from one another; 0: any value counts.</summary>
    public float Step { get; init; }

    /// <summary>How far the outermost places of a handle's middle lie from the edges.</summary>
    protected float Ends { get; init; }

    /// <summary>Called when the manager has let go: the time to store the value.</summary>
    public Action? Settled { get; set; }

    float Keys => Step > 0 ? Step : (To - From) / 20;

    /// <summary>Where on the node a value lies.</summary>
    protected float PlaceOf(float value) => Ends + (To > From ? (value - From) / (To - From) : 0) * (W - 2 * Ends);

    protected float Allowed(float value)
    {
        if (Step > 0) value = From + MathF.Round((value - From) / Step) * Step;
        return Math.Clamp(value, From, Math.Max(From, To));
    }

    /// <summary>The handle that the pointer or the keys move.</summary>
    protected abstract float Moved { get; set; }

    /// <summary>Takes hold of the handle that is meant.</summary>
    protected virtual void Take(float place) { }

    void MoveTo(SKPoint at) => Moved = From + (at.X - Ends) / Math.Max(1, W - 2 * Ends) * (To - From);

    protected internal override bool OnTap(SKPoint at)
    {
        if (!Enabled) return true;
        Take(at.X);
        MoveTo(at);
        Settled?.Invoke();
        return true;
    }

    protected internal override bool TakesDrag(SKPoint moved) => Enabled && Math.Abs(moved.X) > Math.Abs(moved.Y);

    protected internal override void OnDragStart(SKPoint at)
    {
        Held = true;
        Take(at.X);
    }

    protected internal override void OnDrag(SKPoint at, SKPoint by) => MoveTo(at);

    protected internal override void OnDragEnd(SKPoint at, SKPoint speed)
    {
        Held = false;
        Settled?.Invoke();
    }

    protected internal override bool OnKey(KeyPress key)
    {
        float? to = key.Key switch
        {
            Key.Left => Moved - Keys,
            Key.Right => Moved + Keys,
            Key.Home => From,
            Key.End => To,
            _ => null,
        };
        if (to is not { } value || !Enabled) return false;
        Moved = value;
        Settled?.Invoke();
        return true;
    }
}

/// <summary>One value on a line.</summary>
public abstract class Slider : Rail
{
    float value;

    /// <summary>Setting it doesn't call <see cref="Changed"/>, which tells what the manager does.</summary>
    public float Value { get => Allowed(value); set { this.value = value; Invalidate(); } }

    public Action<float>? Changed { get; set; }

    protected sealed override float Moved
    {
        get => Value;
        set
        {
            float before = Value;
            Value = value;
            if (Value != before) Changed?.Invoke(Value);
        }
    }
}

/// <summary>A part of a line, between two values that can't pass one another.</summary>
public abstract class RangeSlider : Rail
{
    float low = float.MinValue, high = float.MaxValue;
    bool movesHigh;

    public float Low { get => Allowed(low); set { low = value; Invalidate(); } }
    public float High { get => Allowed(high); set { high = value; Invalidate(); } }

    public Action<float, float>? Changed { get; set; }

    /// <summary>Whether the upper handle is the one that moves.</summary>
    protected bool MovesHigh { get => movesHigh; private set { movesHigh = value; Invalidate(); } }

    protected sealed override float Moved
    {
        get => MovesHigh ? High : Low;
        set
        {
            var before = (Low, High);
            if (MovesHigh) High = Math.Max(value, Low);
            else Low = Math.Min(value, High);
            if ((Low, High) != before) Changed?.Invoke(Low, High);
        }
    }

    /// <summary>The nearer handle; where both lie on one place, the one that can go there.</summary>
    protected sealed override void Take(float place)
    {
        float fromLow = Math.Abs(place - PlaceOf(Low)), fromHigh = Math.Abs(place - PlaceOf(High));
        MovesHigh = fromHigh < fromLow || fromHigh == fromLow && place > PlaceOf(High);
    }

    /// <summary>The space key goes to the other handle.</summary>
    protected internal override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Space) return base.OnKey(key);
        MovesHigh = !MovesHigh;
        return true;
    }
}
