using Bench;

Table.Begin();
PhysicsRows.Run();
DrawingRows.Run();
HandRows.Run();
NavigationRows.Run();
return Table.End();
