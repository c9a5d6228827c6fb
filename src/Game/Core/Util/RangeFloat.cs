/*
 * Holds a float range, 0 to 1 by default, for random draws and half-open membership tests.
 */
namespace BrsUtility;

using Engine;

[Record]
public class RangeFloat
{
    public float min, max = 1;

    public RangeFloat() { }

    public RangeFloat(float min, float max)
    {
        this.min = min;
        this.max = max;
    }

    public float Random => Dice.Range(min, max);

    public bool InsideRange(float value) => min <= value && value < max;
}
