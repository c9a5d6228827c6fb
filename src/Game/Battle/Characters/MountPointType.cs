/// <summary>Places on a character where skills start and effects hang; in the order of the figure's own.</summary>
public enum MountPointType { Head, Body, BodyFront, Foot, LeftHand, RightHand, LeftWeapon, RightWeapon, Custom1, Custom2, Custom3 }
