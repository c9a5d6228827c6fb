/*
 * Formats English ordinals and moves values evenly over time. Each UniformLerp overload advances
 * the caller's timer through Share and then blends by the fraction it returns.
 */
namespace Vesk
{
    using System.Globalization;

    public static class IntegerExtensions
    {
        /// <summary>1st, 2nd, 3rd, 4th, 11th.</summary>
        public static string GetOrdinal(this int value)
        {
            var digits = value.ToString(CultureInfo.InvariantCulture);
            if (value < 1) return digits;
            // The last two digits are checked first: 111 leaves 11 and gets "th", while 21 falls
            // through to its last digit and gets "st".
            return digits + (value % 100 is >= 11 and <= 13 ? "th" : (value % 10) switch { 1 => "st", 2 => "nd", 3 => "rd", _ => "th" });
        }
    }
}

namespace BrsUtility
{
    using System.Numerics;
    using Engine;

    /// <summary>Even ways from one value to another, driven by a timer that the caller keeps.</summary>
    public static class MathUtility
    {
        /// <summary>
        /// With time 2, timer 0.5 and a frame of 0.5, the timer becomes 1 and the share 0.5. A time
        /// of zero or less gives 1 at once and avoids the division. The timer keeps growing past
        /// the end, so set it to zero for a new run.
        /// </summary>
        private static float Share(ref float timer, float time)
        {
            timer += Clock.Delta;
            return time > 0 ? Math.Clamp(timer / time, 0, 1) : 1;
        }

        public static float UniformLerp(float from, float to, ref float timer, float time) => Smoothing.Between(from, to, Share(ref timer, time));
        public static Vector3 UniformLerp(Vector3 from, Vector3 to, ref float timer, float time) => Smoothing.Between(from, to, Share(ref timer, time));
        public static Quaternion UniformLerp(Quaternion from, Quaternion to, ref float timer, float time) => Quaternion.Lerp(from, to, Share(ref timer, time));
    }
}
